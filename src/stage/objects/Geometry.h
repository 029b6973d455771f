#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace stage
{

constexpr float pi = 3.14159265358979f;

struct Vec2
{
    float x = 0, y = 0;

    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
    friend bool operator==(Vec2, Vec2) = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3
{
    float x = 0, y = 0, z = 0;

    Vec3() = default;
    Vec3(float x_, float y_, float z_ = 0) : x(x_), y(y_), z(z_) {}
    Vec3(Vec2 v, float z_ = 0) : x(v.x), y(v.y), z(z_) {}
    operator Vec2() const { return {x, y}; }
    friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
    friend bool operator==(const Vec3&, const Vec3&) = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// A rectangle: the corner with the least x and y, and the size.
struct Rect
{
    float x = 0, y = 0, width = 0, height = 0;

    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    bool Empty() const { return width <= 0 || height <= 0; }
    Rect Overlap(const Rect& other) const
    {
        const float left = std::max(x, other.x), low = std::max(y, other.y);
        const float right = std::min(x + width, other.x + other.width);
        const float high = std::min(y + height, other.y + other.height);
        return {left, low, std::max(0.f, right - left), std::max(0.f, high - low)};
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

// Red, green, blue and alpha from 0 to 1, alpha not multiplied in.
struct Color
{
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color Hex(std::uint32_t rrggbb, float alpha = 1)
    {
        return {((rrggbb >> 16) & 255) / 255.f, ((rrggbb >> 8) & 255) / 255.f, (rrggbb & 255) / 255.f, alpha};
    }
    friend Color operator*(const Color& p, const Color& q)
    {
        return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a};
    }
    friend bool operator==(const Color&, const Color&) = default;
};

// A placement in the plane: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine
{
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    static Affine Move(Vec2 by) { return {1, 0, 0, 1, by.x, by.y}; }
    static Affine Scale(float x, float y) { return {x, 0, 0, y, 0, 0}; }
    static Affine Turn(float degrees)
    {
        const float radians = degrees * pi / 180, cosine = std::cos(radians), sine = std::sin(radians);
        return {cosine, sine, -sine, cosine, 0, 0};
    }
    Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // For directions and sizes: leaves out the move.
    Vec2 Direction(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
    float Determinant() const { return a * d - b * c; }
    // The identity for a placement that has no inverse (scaled to nothing).
    Affine Inverse() const
    {
        const float det = Determinant();
        if (det == 0)
            return {};
        const Affine m{d / det, -b / det, -c / det, a / det, 0, 0};
        const Vec2 t = m.Direction({tx, ty});
        return {m.a, m.b, m.c, m.d, -t.x, -t.y};
    }
    // First the right one, then the left one.
    friend Affine operator*(const Affine& l, const Affine& r)
    {
        return {l.a * r.a + l.c * r.b, l.b * r.a + l.d * r.b,          l.a * r.c + l.c * r.d,
                l.b * r.c + l.d * r.d, l.a * r.tx + l.c * r.ty + l.tx, l.b * r.tx + l.d * r.ty + l.ty};
    }
    friend bool operator==(const Affine&, const Affine&) = default;
};

} // namespace stage
