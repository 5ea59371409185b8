// What a Tween is the handle of: a movement that can be taken to any moment of its time, forwards and backwards.
#pragma once
#include "engine/Tween.h"

class Movement {
 public:
  virtual ~Movement() = default;

  float delay = 0;
  int loops = 1;  // below zero: for ever
  bool returns = false;
  Ease ease = Ease::Linear;
  Curve path;  // in place of the ease, if it has keys
  bool isPaused = false;
  bool isListed = false;         // in the list of Motion
  int madeIn = 0;                // the frame from which its time counts
  Movement* sequence = nullptr;  // that has taken it
  std::vector<Function<void()>> thens, waiters;

  virtual double Length() const = 0;  // of one loop
  double Duration() const;
  virtual bool IsGone() const = 0;  // with all that it could move
  virtual bool Moves(const Object* object) const = 0;
  bool IsPlaying() const;
  bool IsOver() const { return isStopped || time >= Duration(); }
  bool HasBegun() const { return time >= 0; }

  double Now() const { return std::max(time, 0.0); }  // seconds since its begin
  void GoTo(double moment);                           // with all that happens on the way
  void GoToStart();                                   // as it was before it began
  void Restart();
  void Stop(bool atItsEnd);
  virtual void StopMoving(const Object* object);
  virtual void Release();  // those who wait for it go on

 protected:
  // Shows one moment of one loop; `at` has been eased and mirrored.
  virtual void Show(int loop, double at) = 0;
  virtual void ShowStart() { Show(0, Eased(0)); }
  bool IsWayBack(int loop) const { return returns && loop % 2; }
  double Eased(double at) const;
  static bool Run(const Function<void()>& call);  // false if it failed, which is logged

 private:
  void Finish();
  double time = -1;  // below zero: not begun
  bool isShown = false, isStopped = false;
};

// Something of an object that goes from one value to another.
template <class Target, class T> class Change final : public Movement {
 public:
  struct Way {
    Ref<Target> (*find)(Object& object);
    T (*read)(const Target& target);
    void (*write)(Target& target, T value);
  };
  Change(Ref<Object> object, T to, float seconds, Way way) : object(object), to(to), seconds(seconds), way(way) {}
  double Length() const override { return seconds; }
  bool IsGone() const override { return !object; }
  bool Moves(const Object* o) const override { return object.Get() == o; }

 private:
  void Show(int, double at) override {
    if (!hasStart) {
      target = way.find(*object);
      if (!target) return;
      from = way.read(*target);
      hasStart = true;
    }
    if (target) way.write(*target, Mix(from, to, seconds > 0 ? float(at / seconds) : 1));
  }
  Ref<Object> object;
  Ref<Target> target;
  T from{}, to;
  float seconds;
  bool hasStart = false;
  Way way;
};

// Hands a number to a function.
class Count final : public Movement {
 public:
  Count(Ref<Object> owner, float seconds, Function<void(float part)> set)
      : owner(owner), seconds(seconds), set(std::move(set)) {}
  double Length() const override { return seconds; }
  bool IsGone() const override { return !owner; }
  bool Moves(const Object* o) const override { return owner.Get() == o; }

 private:
  void Show(int, double at) override {
    if (!Run([&] { set(seconds > 0 ? float(at / seconds) : 1); })) Stop(false);
  }
  Ref<Object> owner;
  float seconds;
  Function<void(float)> set;
};

// What a Sequence is the handle of.
class Steps final : public Movement {
 public:
  explicit Steps(Ref<Object> owner, bool hasOwner) : owner(owner), hasOwner(hasOwner) {}
  ~Steps() override;
  void Add(double at, std::shared_ptr<Movement> movement);
  void Add(double at, Function<void()> call);

  double end = 0, lastBegin = 0;

  double Length() const override { return end; }
  bool IsGone() const override;
  bool Moves(const Object* o) const override { return hasOwner && owner.Get() == o; }
  void StopMoving(const Object* object) override;
  void Release() override;

 private:
  struct Step {
    double at;
    std::shared_ptr<Movement> movement;  // or
    Function<void()> call;
    bool isCalled = false;
  };
  void Show(int loop, double at) override;
  void ShowStart() override;
  void Play(double to);
  void PlayBack(double to);
  void Rewind();
  void Insert(std::unique_ptr<Step> step);

  std::vector<std::unique_ptr<Step>> steps;  // by their time; a call may add some while they are walked
  Ref<Object> owner;
  bool hasOwner;
  int loop = 0;
  double played = 0;
};
