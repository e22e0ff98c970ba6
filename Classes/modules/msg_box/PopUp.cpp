#include "modules/msg_box/PopUp.h"

// Filled while static data is set up, in any order.
std::map<std::string, PopUpFactory>& getPopUpFactories() {
    static auto* factories = new std::map<std::string, PopUpFactory>;
    return *factories;
}
