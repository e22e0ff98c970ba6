#pragma once

#include <string>
#include <string_view>

// Digests in lower-case hexadecimal digits.
std::string md5OfText(std::string_view text);
std::string md5OfFile(const std::string& path);  // empty when it can't be read
// Lists may write them in upper case. An empty one is none, and equals nothing.
bool isSameDigest(std::string_view first, std::string_view second);
