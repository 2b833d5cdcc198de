#include "engine/scene/vector.h"

#include <algorithm>
#include <numbers>

#include "engine/fields/fields.h"
#include "engine/fields/numbers.h"
#include "engine/system/random.h"

namespace {
constexpr float radians = std::numbers::pi_v<float> / 180;

Quaternion normalisedRotation(Quaternion q) {
  const float l = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return l > 1e-6f ? Quaternion{q.x / l, q.y / l, q.z / l, q.w / l} : Quaternion{};
}

Vector3 dividedBy(Vector3 a, Vector3 b, Vector3 byNothing = {}) {
  return {b.x ? a.x / b.x : byNothing.x, b.y ? a.y / b.y : byNothing.y, b.z ? a.z / b.z : byNothing.z};
}
float radiansToPositiveDegrees(float angle) {
  const float degrees = std::fmod(angle / radians, 360.0f);
  return degrees < 0 ? degrees + 360 : degrees;
}
}  // namespace

void visitFields(Vector2& v, const FieldWalk& see) {
  see("x", v.x);
  see("y", v.y);
}
void visitFields(Vector3& v, const FieldWalk& see) {
  see("x", v.x);
  see("y", v.y);
  see("z", v.z);
}

Quaternion Quaternion::around(Vector3 axis, float degrees) {
  const Vector3 v = normalised(axis) * std::sin(degrees * radians / 2);
  return {v.x, v.y, v.z, std::cos(degrees * radians / 2)};
}

Quaternion Quaternion::euler(Vector3 degrees) {
  return around({0, 1, 0}, degrees.y) * around({1, 0, 0}, degrees.x) * around({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::looking(Vector3 forward, Vector3 up) {
  const Vector3 f = normalised(forward);
  if (f == Vector3{}) return {};
  Vector3 right = normalised(cross(up, f));
  if (right == Vector3{})
    right = normalised(cross(std::abs(f.y) > 0.9f ? Vector3{0, 0, -f.y} : Vector3{0, 1, 0}, f));
  const Vector3 u = cross(f, right);
  // Convert a rotation matrix to a quaternion. Its columns are `right`, `u` (up) and `f` (forward).
  const float trace = right.x + u.y + f.z;
  Quaternion q;
  if (trace > 0) {
    q = {u.z - f.y, f.x - right.z, right.y - u.x, 1 + trace};
  } else if (right.x >= u.y && right.x >= f.z) {
    q = {1 + right.x - u.y - f.z, right.y + u.x, f.x + right.z, u.z - f.y};
  } else if (u.y >= f.z) {
    q = {right.y + u.x, 1 + u.y - right.x - f.z, u.z + f.y, f.x - right.z};
  } else {
    q = {f.x + right.z, u.z + f.y, 1 + f.z - right.x - u.y, right.y - u.x};
  }
  return normalisedRotation(q);
}

Vector3 Quaternion::eulerAngles() const {
  const float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
  // If the z axis ends up vertical, rotations around y and z have the same effect: combine both in y.
  if (std::abs(sinX) > 0.99999f) {
    return {radiansToPositiveDegrees(std::asin(sinX)), radiansToPositiveDegrees(2 * std::atan2(y, w)), 0};
  }
  return {radiansToPositiveDegrees(std::asin(sinX)),
          radiansToPositiveDegrees(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
          radiansToPositiveDegrees(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Quaternion operator*(Quaternion a, Quaternion b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
          a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(Quaternion q, Vector3 v) {
  const Vector3 axis{q.x, q.y, q.z};
  const Vector3 t = cross(axis, v) * 2;
  return v + t * q.w + cross(axis, t);
}

Quaternion inverse(Quaternion q) { return {-q.x, -q.y, -q.z, q.w}; }

Quaternion slerp(Quaternion from, Quaternion to, float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  float cosine = dot(from, to);
  if (cosine < 0) {  // `to` and `-to` are the same rotation; take the one that is nearer to `from`
    to = {-to.x, -to.y, -to.z, -to.w};
    cosine = -cosine;
  }
  float a = 1 - t, b = t;
  if (cosine < 0.9995f) {
    const float angle = std::acos(cosine);
    a = std::sin(a * angle) / std::sin(angle);
    b = std::sin(b * angle) / std::sin(angle);
  }
  return normalisedRotation(
      {a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z, a * from.w + b * to.w});
}

float angleBetween(Quaternion a, Quaternion b) {
  // The arc cosine of dot(a, b) would be simpler, but for small angles it is wrong by some hundredths of a
  // degree.
  const Quaternion between = inverse(a) * b;
  return 2 * std::atan2(length(Vector3{between.x, between.y, between.z}), std::abs(between.w)) / radians;
}

Vector3 Placement::toLocal(Vector3 pointInParent) const {
  return dividedBy(inverse(rotation) * (pointInParent - position), scale);
}
Placement Placement::combinedWith(const Placement& parent) const {
  return {parent.toParent(position), parent.rotation * rotation, parent.scale * scale};
}
Placement Placement::relativeTo(const Placement& parent) const {
  // If the parent's scale is 0, keep the object's own scale: it becomes visible again when the parent grows.
  return {parent.toLocal(position), inverse(parent.rotation) * rotation,
          dividedBy(scale, parent.scale, scale)};
}

bool Quaternion::parse(std::string_view text) {
  Vector3 degrees;
  const size_t first = text.find(','), second = text.find(',', std::min(text.size(), first + 1));
  if (first == text.npos) {
    if (!parseNumber(text, degrees.z)) return false;
  } else if (second == text.npos || !parseNumber(text.substr(0, first), degrees.x) ||
             !parseNumber(text.substr(first + 1, second - first - 1), degrees.y) ||
             !parseNumber(text.substr(second + 1), degrees.z)) {
    return false;
  }
  *this = euler(degrees);
  return true;
}

std::string Quaternion::print() const {
  const Vector3 degrees = eulerAngles();
  return numberText(degrees.x) + "," + numberText(degrees.y) + "," + numberText(degrees.z);
}
