#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

// A picture in memory: rows from the top; red, green, blue and opacity, a byte each.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;

  Pixels() = default;
  Pixels(int w, int h) : width(w), height(h), rgba(size_t(w) * h * 4) {}
  uint8_t* row(int y) { return &rgba[size_t(y) * width * 4]; }
  const uint8_t* row(int y) const { return &rgba[size_t(y) * width * 4]; }
};

// So many times as wide and high, at most 1: each pixel is the mean of what it covers.
Pixels smaller(Pixels, float share);

// Both throw what is wrong, with the file's name.
Pixels readPng(const std::filesystem::path&);
void writePng(const std::filesystem::path&, const Pixels&);
