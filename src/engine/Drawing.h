// What is seen: pictures, drawn shapes, particles, and the cameras that show them.
//
// Things are sorted by camera, layer and order; where these are equal, later ones in the tree lie over earlier ones.
#pragma once
#include <span>

#include "engine/Component.h"

// One of the named layers of drawing, from back to front as in content/settings.json.
class SortingLayer {
 public:
  SortingLayer() : SortingLayer("Default") {}
  SortingLayer(std::string_view name);
  SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}
  static SortingLayer FromText(std::string_view name) { return name; }
  std::string ToText() const;
  int Number() const { return number; }
  friend bool operator==(SortingLayer, SortingLayer) = default;

 private:
  int number;
};

enum class Blend { Normal, Add };  // Add: as light

class Drawn : public Component {  // all that can be seen
 public:
  SortingLayer Layer;
  int Order = 0;
  ::Color Color;

 protected:
  virtual void Draw(class Painter& painter) = 0;

 private:
  friend class Painter;
  Drawn* AsDrawn() final { return this; }
};

// One sprite: plain, stretched by its borders, tiled or partly filled. On a Frame it fills the frame. Without a sprite
// it is a rectangle of its colour.
class Picture : public Drawn {
 public:
  enum class Way { Plain, Sliced, Tiled };
  enum class Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise };
  ::Sprite Sprite;
  Vector2 Size;  // in metres, below a canvas in pixels; 0: the frame's or the sprite's own, 100 pixels to a metre
  Way WayDrawn = Way::Plain;
  Fill FillFrom = Fill::Whole;
  float FillAmount = 1;
  bool FlipX = false, FlipY = false, KeepAspect = false;
  Blend BlendMode = Blend::Normal;
  ::Area Area() const;  // around the object's own place

 private:
  void Draw(Painter& painter) override;
  ::Area Area(float pixel) const;
};

// A burst or stream of small sprites. Each range is drawn anew for every particle, by chance that play knows nothing
// of. Lengths are in metres, below a canvas in pixels.
class Particles : public Drawn {
 public:
  struct Between {
    float from = 0, to = 0;
  };
  std::vector<::Sprite> Sprites;
  bool IsLooping = false, PlaysAtOnce = true;
  bool IsInWorld = true;        // they stay behind when the object moves
  bool DestroysObject = false;  // when all here and below is over
  float Duration = 1;           // seconds during which particles come
  int Burst = 0;                // so many at the start
  float Rate = 0;               // and so many a second
  int Most = 200;
  Between Life{1, 1}, Speed{1, 1}, Size{0.2f, 0.2f};
  Between Direction{0, 360};          // that they fly in
  Between Turn{0, 360}, Spin;         // of the sprite, degrees and degrees a second
  bool FacesFlight = false;           // Turn counts from the way it flies
  float Gravity = 0, Drag = 0;        // speed gained downwards, and the part of it lost, in a second
  Vector2 Spread;                     // they come from a box of this size
  Curve SizeOverLife, AlphaOverLife;  // from 0 to 1; none: unchanged
  std::vector<::Color> Colors;        // one is drawn for each particle
  Blend BlendMode = Blend::Normal;

  void Play();             // from the start, with all below it
  void Stop();             // no new ones; those there live on
  bool IsPlaying() const;  // until the last here and below has gone
  int LiveCount() const { return int(particles.size()); }
  // Asks for each where it goes, by where it is in the world and the part of its life that is left.
  void MoveEach(const Function<Vector2(Vector2 at, float left)>& to);

 private:
  struct Particle {
    Vector2 at, velocity;
    float age, life, size, turn, spin;
    ::Sprite sprite;
    ::Color color;
  };
  void Draw(Painter& painter) override;
  void OnAwake() override;
  void OnEnabled() override;
  void OnLateUpdate() override;
  void OnDisabled() override;
  void Begin();
  void Emit(float seconds);
  void Add(Vector2 source, float age, float way);  // way: part of Direction
  void Move(Particle& particle, float seconds) const;
  float Roll(Between range) { return dice.Range(range.from, range.to); }

  std::vector<Particle> particles;
  float played = -1;       // seconds; below zero: no more come
  float owed = 0;          // parts of particles
  bool hasPlayed = false;  // and hasn't come to its end yet
  bool owesBurst = false;
  Vector2 before;  // where the object was in the last frame
  Dice dice;
};

// Shows, in its frame, what the whole screen showed at one moment.
class Snapshot : public Drawn {
 public:
  void Take();              // now. Where nothing is drawn it stays empty.
  std::string Png() const;  // a file, half as wide as the screen; "" while it is empty

 private:
  void Draw(Painter& painter) override;
  void OnDisabled() override;
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
  int texture = 0, device = 0;  // none, or the number of the device that has it
};

// All on and below this object as one.
class Group : public Component {
 public:
  bool IsSorted = false;  // its parts lie together, in the place that Layer and Order give it
  SortingLayer Layer;
  int Order = 0;
  float Alpha = 1;
  bool TakesTouches = true;  // off: touches go through to what lies beneath
  bool IsDeaf = false;       // it keeps touches from what lies beneath, and does nothing with them
};

// Shows what lies on its layers. Several can show the same things; those of higher order draw over the others.
class Camera : public Component {
 public:
  float Height = 19.2f;  // of the world that it shows; the width follows from the screen
  Layers Shows = Layers::All();
  int Order = 0;
  Area View{{0, 0}, {1, 1}};  // its part of the screen
  bool Clears = false;
  Color Background{0, 0, 0, 1};

  Vector2 ToScreen(Vector2 world) const;
  Vector2 ToWorld(Vector2 screen) const;
  Vector2 Convert(Vector2 world, Ref<Camera> other) const;  // the same place on the screen, in the other's world
  Area Seen() const;                                        // of the world
  static Ref<Camera> Of(Ref<Object> object);                // the first that shows it
  static std::span<Camera* const> All();                    // that are live, in their order

 private:
  void OnEnabled() override;
  void OnDisabled() override;
};
