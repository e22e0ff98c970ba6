#pragma once

// The page where the player can talk to somebody, in the host's browser.
void openLiveSupportPage();
