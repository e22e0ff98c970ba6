/*
 * Hands out the one shared bar by way of onlyOne().
 */
#include "custom_controls/PanelTopPalette.h"

#include "utils/OnlyOne.h"

PanelTopPalette* PanelTopPalette::getInstance() { return onlyOne<PanelTopPalette>(); }
