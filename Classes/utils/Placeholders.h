#pragma once

#include <string>
#include <string_view>
#include <vector>

// For a text of a configuration file or a download, of which nobody knows what placeholders it has: puts the values
// into them in order, whatever their letter. All else is copied, also a placeholder for which no value is left.
//
//     fillPlaceholders("%s more in %s!", {"50%", name})
std::string fillPlaceholders(std::string_view text, const std::vector<std::string>& values);
