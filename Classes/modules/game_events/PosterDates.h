#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

// Posters are shown between two dates of the server. A date is a number here: 2024-05-17 08:30:00 is 20240517083000.
struct PosterDates {
    int64_t start = 0;
    int64_t end = 0;

    static int64_t parse(const std::string& date);
    bool isNow() const;

    // The first whose days these are; null for none.
    template <class Poster>
    static const Poster* findCurrent(const std::vector<Poster>& posters) {
        const auto found = std::ranges::find_if(posters, &PosterDates::isNow, &Poster::dates);
        return found == posters.end() ? nullptr : &*found;
    }
};
