#pragma once

#include <map>
#include <memory>
#include <typeindex>

// What the subsystems keep, each in a type of its own that is made when it is asked for first:
//
//     account.part<Bag>().items[id] += count;
class Parts {
  public:
    template <class Part>
    Part& part() const {
        std::shared_ptr<void>& kept = m_parts[typeid(Part)];
        if (!kept) kept = std::make_shared<Part>();
        return *static_cast<Part*>(kept.get());
    }

  private:
    mutable std::map<std::type_index, std::shared_ptr<void>> m_parts;
};
