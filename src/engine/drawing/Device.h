// The window, or without one a picture in memory. There is none in unit tests: then nothing is drawn.
#pragma once
#include <span>
#include <string>

#include "engine/Math.h"

enum class Blend;

class Device {
 public:
  enum class Kind { Window, Picture };
  Device(Kind kind, int width, int height, const std::string& title);
  ~Device();
  static Device* Now();

  // Pixels are four bytes each: red, green, blue, opacity.
  int MakeTexture(int width, int height, const void* pixels = nullptr);
  void UpdateTexture(int texture, int x, int y, int width, int height, const void* pixels);
  void DropTexture(int texture);

  struct Vertex {
    float x, y;
    std::uint8_t color[4];
    float u, v;
  };
  void Begin(Color background);
  void SetClip(const Area* pixels);
  void Triangles(int texture, std::span<const Vertex> vertices, std::span<const int> corners, Blend blend);
  void Show();
  void Save(const std::string& file);  // the picture drawn last, as PNG
  Vector2 Size() const;                // in pixels
};
