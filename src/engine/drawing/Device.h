// The window, or without one a picture in memory. There is none in unit tests: then nothing is drawn.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/Function.h"
#include "engine/Math.h"

enum class Blend;

class Device {
 public:
  enum class Kind { Window, Picture };
  Device(Kind kind, int width, int height, const std::string& title);  // fails if there is no screen for a window
  ~Device();
  static Device* Now();
  int Number() const { return number; }  // from 1, never used twice: textures of another one are gone

  // Pixels are four bytes each: red, green, blue, opacity, row by row from the top. Texture 0 is plain white.
  enum class Detail { Full, Small };  // Small: also looks good when drawn at less than half its size. Fill it by rows.
  int MakeTexture(int width, int height);
  // One that isn't there before it is drawn: then `fill` puts its pixels in. When textures take much memory, those that
  // weren't seen for longest go, and are filled again when they are needed; sooner if this scene hasn't shown them.
  int MakeTexture(int width, int height, Detail detail, Function<void(int texture)> fill);
  void Prepare(int texture);  // as if it were drawn; then it stays until it is
  void BeginScene();
  void UpdateTexture(int texture, int x, int y, int width, int height, const void* pixels);
  void DropTexture(int texture);

  // Places are in pixels from the upper left corner.
  struct Vertex {
    float x, y;
    std::uint8_t color[4];
    float u, v;
  };
  void Begin(Color background);
  void SetClip(const Area* pixels);  // none: all of it
  void Triangles(int texture, std::span<const Vertex> vertices, std::span<const int> corners, Blend blend);
  // What was drawn since Begin, from a window only before Show: as a PNG file, or pixels as textures have them.
  void Save(const std::string& file);
  std::vector<std::uint8_t> Pixels();
  void Show();  // puts it on the screen, and waits for it where there is one
  // The game is made for screens that are held upright. Windows of another shape show it in their middle: this finds
  // its place in there, at first and whenever the window has another size.
  void FitWindow();
  Vector2 Size() const;      // of the game, in pixels
  void* Window() const;      // SDL's, none for a picture
  int CallsInFrame() const;  // of Triangles, since Begin

 private:
  struct Parts;
  struct Texture;
  Texture* Bring(int texture);  // there, and filled
  void Create(Texture& texture);
  void ForgetUnseen();
  int number;
  std::unique_ptr<Parts> parts;
};
