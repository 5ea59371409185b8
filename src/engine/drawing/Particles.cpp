/*
 * Lets particles out, moves them until their life is over, and draws each as a turned quad. Begin
 * starts a run, OnLateUpdate moves the living and calls Emit for new ones, and Draw hands them to
 * the painter. `played` is the time in the run, or -1 when nothing more comes out; `hasPlayed`
 * stays set until the last particle has gone too. Places are the object's own or the world's,
 * depending on IsInWorld.
 */
#include "engine/Drawing.h"
#include "engine/drawing/Painter.h"

DESCRIBE(Particles::Between, from, to)
DESCRIBE(Particles, Sprites, IsLooping, PlaysAtOnce, IsInWorld, DestroysObject, Duration, Burst, Rate, Most, Life,
         Speed, Size, Direction, Turn, Spin, FacesFlight, Gravity, Drag, Spread, SizeOverLife, AlphaOverLife, Colors,
         BlendMode, Play, Stop, IsPlaying)

void Particles::OnAwake() { dice = Dice(std::uint32_t(Id())); }
void Particles::OnEnabled() {
  if (PlaysAtOnce) Begin();
}
void Particles::OnDisabled() {
  played = -1;
  hasPlayed = false;
  particles.clear();
}

void Particles::Begin() {
  played = owed = 0;
  hasPlayed = owesBurst = true;
  before = object->Position();
}
void Particles::Play() {
  for (auto& each : object->GetAllInChildren<Particles>()) each->Begin();
}
void Particles::Stop() {
  // Only the supply ends: living particles go on to their end, unlike in OnDisabled. A burst still
  // owed is held back, as Emit is called only while `played` is at least 0.
  for (auto& each : object->GetAllInChildren<Particles>()) each->played = -1;
}
bool Particles::IsPlaying() const {
  auto isPlaying = [](auto& one) { return one.IsLive() && (one.played >= 0 || !one.particles.empty()); };
  return isPlaying(*this) ||
         std::ranges::any_of(object->GetAllInChildren<Particles>(), [&](auto& each) { return isPlaying(*each); });
}

void Particles::MoveEach(const Function<Vector2(Vector2 at, float left)>& to) {
  for (auto& particle : particles) {
    float left = 1 - particle.age / particle.life;
    // `to` works on places in the world, so local ones are taken there and back.
    particle.at = IsInWorld ? to(particle.at, left) : object->ToLocal(to(object->ToWorld(particle.at), left));
  }
}

void Particles::OnLateUpdate() {
  if (!hasPlayed) return;
  float seconds = Time::Delta();
  // The old ones move before Emit, because Add already moves new ones by their own age. `before`
  // changes only afterwards, as Emit needs the last frame's position.
  for (auto& particle : particles) Move(particle, seconds);
  std::erase_if(particles, [](auto& particle) { return particle.age >= particle.life; });
  if (played >= 0) Emit(seconds);
  before = object->Position();
  if (played >= 0 || !particles.empty() || (DestroysObject && IsPlaying())) return;
  hasPlayed = false;
  if (DestroysObject) object->Destroy();
}

void Particles::Move(Particle& particle, float seconds) const {
  // Local particles get the object's scale when drawn. Those in the world had their velocity
  // scaled at birth, so gravity must be scaled here.
  float unit = IsInWorld ? std::abs(object->Scale().y) : 1;
  particle.age += seconds;
  particle.velocity.y -= Gravity * unit * seconds;
  // By exp, two steps of 0.1 seconds slow it as much as one of 0.2.
  particle.velocity = particle.velocity * std::exp(-Drag * seconds);
  particle.at += particle.velocity * seconds;
  particle.turn += particle.spin * seconds;
}

// Those of a stream are spread over the frame's time and the object's way, so that it looks even at any speed.
void Particles::Emit(float seconds) {
  Vector2 now = IsInWorld ? object->Position() : Vector2();
  if (std::exchange(owesBurst, false)) {
    if (particles.empty()) before = object->Position();  // it may have been placed after it was shown
    // The inner max keeps the clamp's limits in order, and no negative number turns into a huge
    // size.
    particles.reserve(std::size_t(std::clamp(Burst, 0, std::max(Most, 0))));
    for (int i = 0; i < Burst; ++i) Add(now, 0, (float(i) + dice.Range(0.0f, 1.0f)) / float(Burst));  // all around
  }
  // Only time within Duration counts: at 0.98 of 1, a frame of 0.05 adds 0.02. Fractions stay in
  // `owed`, so a Rate of 30 at 60 frames a second gives one every other frame.
  float coming = std::min(seconds, Duration - played);
  owed += Rate * std::max(coming, 0.0f);
  for (; owed >= 1; --owed) {
    float age = dice.Range(0.0f, seconds);
    Add(IsInWorld ? Mix(now, before, seconds > 0 ? age / seconds : 0) : now, age, dice.Range(0.0f, 1.0f));
  }
  played += seconds;
  // Draw calls this with 0 seconds, which must not end the run.
  if (played < Duration || seconds <= 0) return;
  played = IsLooping ? 0 : -1;
  owesBurst = IsLooping;
}

template <class T> static T OneOf(const std::vector<T>& all, Dice& dice, T otherwise) {
  return all.empty() ? otherwise : all[dice.Range(0, int(all.size()))];
}

void Particles::Add(Vector2 source, float age, float way) {
  // Those beyond Most are dropped, not put off: Emit counts them as paid.
  if (int(particles.size()) >= Most) return;
  Particle particle;
  particle.at = Spread * Vector2{dice.Range(-0.5f, 0.5f), dice.Range(-0.5f, 0.5f)};
  particle.velocity = Vector2{Roll(Speed), 0}.Turned(Mix(Direction.from, Direction.to, way));
  particle.age = 0;
  particle.life = Roll(Life);
  particle.size = Roll(Size);
  particle.turn = Roll(Turn);
  particle.spin = Roll(Spin);
  particle.sprite = OneOf(Sprites, dice, {});
  particle.color = OneOf(Colors, dice, White);
  // In the world the object's place is worked in at birth, so that later moves of the object don't
  // drag the particle along.
  if (IsInWorld) {
    auto& place = object->Place();
    particle.at = source + (particle.at * place.scale).Turned(place.rotation);
    particle.velocity = (particle.velocity * place.scale).Turned(place.rotation);
    particle.size *= std::abs(place.scale.y);
    particle.turn += FacesFlight ? 0 : place.rotation;
  }
  Move(particle, age);
  particles.push_back(particle);
}

void Particles::Draw(Painter& painter) {
  if (owesBurst && played >= 0) Emit(0);  // it came after the late updates: what it stands for has gone already
  painter.SetInWorld(IsInWorld);
  static const SpriteData plain;
  for (auto& particle : particles) {
    auto& sprite = particle.sprite ? *particle.sprite.Data() : plain;
    float life = particle.age / particle.life;
    float size = particle.size * (SizeOverLife.Keys.empty() ? 1 : SizeOverLife.At(life));
    float alpha = AlphaOverLife.Keys.empty() ? 1 : AlphaOverLife.At(life);
    if (size <= 0 || alpha <= 0) continue;

    // The longer side gets `size`: a 64 x 32 sprite at size 2 becomes 2 x 1.
    Vector2 whole = sprite.size * (size / std::max(sprite.size.x, sprite.size.y));
    float turn = particle.turn + (FacesFlight ? particle.velocity.Angle() : 0);
    Vector2 right = Vector2{whole.x, 0}.Turned(turn), up = Vector2{0, whole.y}.Turned(turn);
    auto corner = [&](float x, float y) {
      Vector2 at = particle.at + right * (x - 0.5f) + up * (y - 0.5f);
      return Painter::Corner{at, sprite.OnPage({x, y}), particle.color.Faded(alpha)};
    };
    auto& kept = sprite.kept;
    Painter::Corner corners[]{corner(kept.min.x, kept.min.y), corner(kept.max.x, kept.min.y),
                              corner(kept.max.x, kept.max.y), corner(kept.min.x, kept.max.y)};
    static constexpr int triangles[]{0, 1, 2, 0, 2, 3};
    painter.Mesh(sprite.Texture(), corners, triangles, BlendMode);
  }
}
