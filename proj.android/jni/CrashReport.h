#pragma once

// Tells the host of a fatal signal, and lets the minidump be written and sent before the process ends.

// Both once, at the first start of the renderer: first the dump's handlers, then our own, which hand the signal on.
void installMinidump();
void InitCrashReport();
