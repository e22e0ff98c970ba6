#pragma once

#include <cstddef>

// How often this thread has called `new` while a GameTime ran.
size_t countAllocations();
