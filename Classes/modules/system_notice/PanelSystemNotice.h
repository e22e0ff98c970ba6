#pragma once

#include <string>

// The bar in which texts of the server scroll by. There is none.
class PanelSystemNotice {
  public:
    static PanelSystemNotice* getInstance();

    // False when nobody will see it.
    bool addSystemNotice(const std::string& /*text*/, int /*loops*/) { return false; }
};
