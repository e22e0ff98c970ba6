/*
 * Gives a new screen the device screen size that UiSystem reports.
 */
#include "ui/IScreen.h"

#include "ui/UiSystem.h"

IScreen::IScreen() { setSize(UiSystem::getInstance()->getDeviceScreenSize()); }
