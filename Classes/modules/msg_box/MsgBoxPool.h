#pragma once

#include <vector>

// Boxes of one class for whoever needs one of his own for a while.
template <class Box>
class MsgBoxPool {
  public:
    Box* checkOut() {
        if (m_idle.empty()) {
            auto* box = new Box;
            box->initialize();
            return box;
        }
        Box* box = m_idle.back();
        m_idle.pop_back();
        return box;
    }
    // False for none, and for one too many, which is deleted.
    bool checkIn(Box* box) {
        if (!box) return false;
        box->close();
        if (m_idle.size() >= MOST_IDLE) {
            delete box;
            return false;
        }
        m_idle.push_back(box);
        return true;
    }
    void clear() {
        for (Box* box : m_idle) delete box;
        m_idle.clear();
    }

  private:
    static constexpr size_t MOST_IDLE = 10;
    std::vector<Box*> m_idle;  // the last returned last
};
