#pragma once

// From now on every script gets what the package files of this folder name.
void installScriptInterface();
