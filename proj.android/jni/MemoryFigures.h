#pragma once

#include <cstdint>
#include <initializer_list>
#include <istream>
#include <string>
#include <string_view>

// What the kernel's memory files say, in kB.

// The sum of the numbers behind the keys in the first 255 bytes; -1 when there is none.
int sumOfMeminfo(std::istream& meminfo, std::initializer_list<std::string_view> keys);
// The proportional set size of a process, without the heap that its database keeps in a file.
int sumOfSmaps(std::istream& smaps);
uint32_t highWaterMark(std::istream& status);
