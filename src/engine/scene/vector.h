#pragma once
#include <cmath>
#include <string>
#include <string_view>

struct FieldWalk;

struct Vector2 {
  float x = 0, y = 0;
  static constexpr std::string_view words = "x, y";

  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vector2 operator/(Vector2 a, float f) { return {a.x / f, a.y / f}; }
  friend bool operator==(Vector2, Vector2) = default;
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
};

// Three numbers, such as a point, a direction or a scale. In the world, x points east, y up and z north. A
// camera that looks north shows the east on the left.
struct Vector3 {
  float x = 0, y = 0, z = 0;
  static constexpr std::string_view words = "x, y, z";

  friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
  friend Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend Vector3 operator*(Vector3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
  friend Vector3 operator*(float f, Vector3 a) { return a * f; }
  friend Vector3 operator/(Vector3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
  friend bool operator==(Vector3, Vector3) = default;
  Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  Vector3& operator*=(float f) { return *this = *this * f; }
};

void visitFields(Vector2&, const FieldWalk&);
void visitFields(Vector3&, const FieldWalk&);

inline float dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vector3 cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
template <class V>
float length(V v) {
  return std::sqrt(dot(v, v));
}
template <class V>
float distance(V a, V b) {
  return length(a - b);
}
// Returns the vector with the length 1; zero if it is too short to have a direction.
template <class V>
V normalised(V v) {
  const float l = length(v);
  return l > 1e-5f ? v / l : V{};
}
template <class T>
T lerp(T a, T b, float t) {
  return a + (b - a) * t;
}

class Random;

// A rotation. Content writes it as degrees around x, y and z, or around z alone.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static constexpr std::string_view form = "degrees around x,y,z, or one number";
  bool parse(std::string_view);
  std::string print() const;

  static Quaternion around(Vector3 axis, float degrees);
  static Quaternion euler(Vector3 degrees);  // degrees; turns around z, then x, then y
  // Returns the rotation that turns the z axis to `forward` and the y axis towards `up`. If `forward` is
  // zero, nothing turns.
  static Quaternion looking(Vector3 forward, Vector3 up = {0, 1, 0});
  Vector3 eulerAngles() const;  // in degrees, each from 0 to 360

  friend Quaternion operator*(Quaternion a, Quaternion b);  // rotates by b first, then by a
  friend Vector3 operator*(Quaternion q, Vector3 v);
  friend bool operator==(Quaternion, Quaternion) = default;
};

inline float dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
Quaternion inverse(Quaternion);
// Returns the rotation between `from` (t = 0) and `to` (t = 1). A t below 0 counts as 0, one above 1 as 1.
Quaternion slerp(Quaternion from, Quaternion to, float t);
float angleBetween(Quaternion, Quaternion);  // degrees by which two rotations differ, 0 to 180

// Position, rotation and scale, relative to a parent or to the scene.
struct Placement {
  Vector3 position;
  Quaternion rotation;
  Vector3 scale{1, 1, 1};

  // Converts this placement, which is relative to `parent`, into the coordinates that `parent` itself uses,
  // such as world coordinates.
  Placement combinedWith(const Placement& parent) const;
  // The reverse of combinedWith(): returns this placement relative to `parent`.
  Placement relativeTo(const Placement& parent) const;
  Vector3 toParent(Vector3 point) const { return position + rotation * (scale * point); }
  Vector3 toLocal(Vector3 pointInParent) const;
  friend bool operator==(const Placement&, const Placement&) = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  bool contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  Vector2 centre() const { return {x + width / 2, y + height / 2}; }
  friend bool operator==(const Rect&, const Rect&) = default;
};
