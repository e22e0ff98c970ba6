#pragma once

// How many objects of a class live, for the diagnostics.
template <class T>
class InstanceCounter {
  public:
    static int getTotalInst() { return m_TotalInst; }

  protected:
    InstanceCounter() { ++m_TotalInst; }
    InstanceCounter(const InstanceCounter&) = delete;
    InstanceCounter& operator=(const InstanceCounter&) = delete;
    ~InstanceCounter() { --m_TotalInst; }

  private:
    static inline int m_TotalInst = 0;
};
