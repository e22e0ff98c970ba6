#pragma once

#include <cstdint>

// A cell of a result grid as it travels: the extra value of the cell, then its icon.
struct IconCell {
    uint8_t extra = 0;
    uint8_t iconId = 0;

    void body(auto& wire) { wire(extra, iconId); }
};

// The place of a cell in a result grid. It comes from the server: check it before it becomes an index.
struct CellPosition {
    uint8_t row = 0;
    uint8_t column = 0;

    void body(auto& wire) { wire(row, column); }
};
