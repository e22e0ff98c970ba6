#pragma once

#include <cstdint>

// The plain values that the engine, the windows and the scripts hand to each other.

struct Point {
    float x = 0;
    float y = 0;

    Point operator+(const Point& other) const { return {x + other.x, y + other.y}; }
    Point operator-(const Point& other) const { return {x - other.x, y - other.y}; }
    Point operator*(float factor) const { return {x * factor, y * factor}; }
    Point& operator+=(const Point& other) { return *this = *this + other; }
    Point& operator-=(const Point& other) { return *this = *this - other; }
    bool operator==(const Point&) const = default;
};

struct Size {
    float width = 0;
    float height = 0;

    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    // Edges included.
    bool contains(const Point& point) const {
        return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;
    }
    bool operator==(const Rect&) const = default;
};

struct Color3B {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;

    bool operator==(const Color3B&) const = default;
};

struct Color4F {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    bool operator==(const Color4F&) const = default;
};

// Source and destination factor, as GL numbers.
struct BlendFunc {
    uint32_t source = 770;       // source alpha
    uint32_t destination = 771;  // one minus source alpha

    bool operator==(const BlendFunc&) const = default;
};
inline constexpr BlendFunc BLEND_NORMAL{770, 771};
inline constexpr BlendFunc BLEND_ADDITIVE{770, 1};

// Column-major, for column vectors: result = matrix × vector.
struct Mat4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    Mat4 operator*(const Mat4& right) const {
        Mat4 result;
        for (int column = 0; column < 4; ++column) {
            for (int row = 0; row < 4; ++row) {
                float sum = 0;
                for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * right.m[column * 4 + k];
                result.m[column * 4 + row] = sum;
            }
        }
        return result;
    }
    bool operator==(const Mat4&) const = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Affine {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    // First this, then the other.
    Affine then(const Affine& other) const {
        return {a * other.a + b * other.c,
                a * other.b + b * other.d,
                c * other.a + d * other.c,
                c * other.b + d * other.d,
                tx * other.a + ty * other.c + other.tx,
                tx * other.b + ty * other.d + other.ty};
    }
    Point apply(const Point& point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    bool operator==(const Affine&) const = default;
};
