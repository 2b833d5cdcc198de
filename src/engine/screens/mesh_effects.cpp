#include "engine/screens/mesh_effects.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>

#include "engine/screens/set_if_different.h"

DEFINE_COMPONENT(GradientColor)
DEFINE_COMPONENT(Shadow)
DEFINE_COMPONENT(Jumble)
DEFINE_COMPONENT(SmartTextFadeFX)

bool GradientColor::hasLookChanged() {
  return setIfDifferent(m_shown, Look{first, second, across, everyLetter, isEnabled(), mix});
}

void GradientColor::change(Mesh& mesh) {
  std::vector<ScreenVertex>& all = mesh.vertices;
  const auto place = [this](const ScreenVertex& v) { return across ? v.at.x : -v.at.y; };
  const size_t step = everyLetter ? 4 : std::max<size_t>(all.size(), 1);
  for (size_t from = 0; from < all.size(); from += step) {
    const auto begin = all.begin() + from, end = begin + step;
    const auto [low, high] =
        std::minmax_element(begin, end, [&](auto& a, auto& b) { return place(a) < place(b); });
    const float start = place(*low), length = std::max(place(*high) - start, 1e-3f);
    for (auto v = begin; v != end; ++v) {
      const Colour here = first + (second - first) * ((place(*v) - start) / length);
      const Colour own = Colour::fromBytes(v->colour);
      Colour mixed = mix == Mix::replace ? here : mix == Mix::add ? own + here : own * here;
      mixed.a = own.a * here.a;
      v->colour = mixed.bytes();
    }
  }
}

bool Shadow::hasLookChanged() { return setIfDifferent(m_shown, Look{colour, shift, outline, isEnabled()}); }

void Shadow::change(Mesh& mesh) {
  std::vector<Vector2> places{shift};
  if (outline > 0) {
    for (const Vector2 side : {Vector2{1, 0}, Vector2{0, 1}, Vector2{0.7f, 0.7f}, Vector2{0.7f, -0.7f}}) {
      places.push_back(side * outline);
      places.push_back(side * -outline);
    }
  }
  Mesh whole;
  std::swap(whole, mesh);
  mesh.unit = whole.unit;
  mesh.sharp = whole.sharp;
  mesh.characterCount = whole.characterCount;
  const auto add = [&](Vector2 by, bool flat) {
    const ScreenVertex* from = whole.vertices.data();
    for (const Mesh::Piece& piece : whole.pieces) {
      ScreenVertex* to = mesh.add(piece.picture, piece.quads);
      mesh.pieces.back().masked |= piece.masked;
      for (size_t i = 0; i < piece.quads * 4; ++i, ++from, ++to) {
        *to = *from;
        to->at += by / whole.unit;
        if (!flat) continue;
        to->look.flat = 255;
        to->colour = colour.faded(static_cast<float>(from->colour >> 24) / 255).bytes();
      }
    }
    mesh.characters.insert(mesh.characters.end(), whole.characters.begin(), whole.characters.end());
  };
  for (const Vector2 place : places) add(place, true);
  add({}, false);
}

bool Jumble::hasLookChanged() { return setIfDifferent(m_shown, Look{turn, jump, isEnabled()}); }

// Tilts and lowers each letter.
void Jumble::change(Mesh& mesh) {
  constexpr std::array turns{1.f, -0.8f, 0.6f, -1.f}, drops{0.8f, 0.1f, 1.f, 0.3f};
  const auto extent = [](std::span<const ScreenVertex> some) {
    Vector2 low = some.front().at, high = low;
    for (const ScreenVertex& v : some) {
      low = {std::min(low.x, v.at.x), std::min(low.y, v.at.y)};
      high = {std::max(high.x, v.at.x), std::max(high.y, v.at.y)};
    }
    return std::pair(low, high);
  };
  if (mesh.characters.empty()) return;
  const auto [bottom, top] = extent(mesh.vertices);
  for (size_t first = 0, end = 0; first < mesh.characters.size(); first = end) {
    const int character = mesh.characters[first];
    // Quads of the same character, such as a letter and its accent, move together.
    while (end < mesh.characters.size() && mesh.characters[end] == character) ++end;
    const std::span letter(&mesh.vertices[first * 4], (end - first) * 4);
    const auto [low, high] = extent(letter);
    const Vector2 middle = (low + high) / 2;
    const size_t way = static_cast<size_t>(character) % turns.size();
    const float angle = turn * turns[way] * std::numbers::pi_v<float> / 180,
                drop = jump * drops[way] * (top.y - bottom.y);
    for (ScreenVertex& v : letter) {
      const Vector2 from = v.at - middle;
      v.at = middle + Vector2{from.x * std::cos(angle) - from.y * std::sin(angle),
                              from.x * std::sin(angle) + from.y * std::cos(angle) - drop};
    }
  }
}

float SmartTextFadeFX::FullyVisibleOffset(int letters) const {
  const auto n = static_cast<float>(letters);
  return (FadeInLength + n) / (FadeInLength + FadeOutLength + 2 * n);
}

bool SmartTextFadeFX::hasLookChanged() {
  return setIfDifferent(m_shown, Look{FadeOffset, FadeInLength, FadeOutLength, FadeInScale, FadeOutScale,
                                      SlideGap, isEnabled()});
}

void SmartTextFadeFX::change(Mesh& mesh) {
  if (mesh.characterCount == 0) return;
  const auto letters = static_cast<float>(mesh.characterCount);
  const float way = std::clamp(FadeOffset, 0.f, 1.f) * (FadeInLength + FadeOutLength + 2 * letters);
  const float lastAppeared = way - FadeInLength,
              lastDisappeared = way - FadeInLength - FadeOutLength - letters;
  for (size_t quad = 0; quad < mesh.characters.size(); ++quad) {
    const auto letter = static_cast<float>(mesh.characters[quad]);
    const float here = std::clamp(1 - (letter - lastAppeared) / std::max(FadeInLength, 1e-3f), 0.f, 1.f),
                stays = std::clamp((letter - lastDisappeared) / std::max(FadeOutLength, 1e-3f), 0.f, 1.f);
    const float size = std::lerp(FadeInScale, 1.f, here) * std::lerp(FadeOutScale, 1.f, stays);
    const float aside = SlideGap * ((1 - here) - (1 - stays)) / mesh.unit;
    ScreenVertex* corners = &mesh.vertices[quad * 4];
    // An outline fades faster than its letter, as in Graphic::append().
    const float opacity = here * stays, ofOutline = opacity * opacity * opacity;
    const Vector2 middle = (corners[0].at + corners[2].at) / 2;
    for (ScreenVertex* v = corners; v < corners + 4; ++v) {
      v->at = middle + (v->at - middle) * size + Vector2{aside, 0};
      v->colour = Colour::fromBytes(v->colour).faded(v->look.flat ? ofOutline : opacity).bytes();
    }
  }
}
