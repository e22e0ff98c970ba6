#pragma once

#include <string>

// Names a message class in log lines. Its records are never destroyed: the network thread may still read them while the
// process ends.
class Rtti {
  public:
    Rtti(const std::string& className, Rtti* base) : m_className(className), m_base(base) {}
    const std::string& getClsName() const { return m_className; }

  private:
    std::string m_className;
    Rtti* m_base;
};
