// The engine's inside: who lives, who is awake, and what a frame does. Features include this only for work on threads
// of their own.
#pragma once
#include <deque>

#include "engine/Component.h"
#include "engine/Task.h"

class World {
 public:
  static World& Now();  // the one that runs
  static bool IsThere();

  explicit World(std::string dataFolder);
  ~World();  // tells components that they end, but not that the player quits

  // One frame, `seconds` of real time after the last.
  void Frame(float seconds);
  void Pause(bool isPaused);      // the app has gone to the background
  void FrameAway(float seconds);  // there: nothing moves, but answers come and tasks go on
  void Focus(bool hasFocus);
  void Quit();

  // --- objects
  void Attach(Object* o, Object* parent);
  void Refresh(Object* root);  // wakes, enables and disables whatever its place in the tree now asks for
  void DestroyLater(Entity* e, float seconds);
  void Remove(Object* o);
  void Remove(Component* c);
  void DestroyScene(Ref<Object> scene);
  static Component* Make(const TypeData& type, Object* on);
  static Object* MakeObject() { return new Object; }

  // --- work that waits for the main thread
  static void Post(Function<void()> job);  // from any thread; runs in this or the next frame
  // Runs `work` on a thread of its own, then `after` on the main thread.
  static void RunBeside(Function<void()> work, Function<void()> after);
  // The same for work on a thread that goes on: each begin has its end, from any thread.
  static void BeginBeside();
  static void EndBeside(Function<void()> after);
  static int CountBeside();                // still running
  static bool WaitBeside(double seconds);  // until none is, or for so long; whether all have ended
  static void ExpectLate(int count);       // so many more of them wait on purpose: WaitBeside doesn't
  void RunJobs();
  void ResumeLater(Wait wait, Function<bool()> isMet, Function<void()> resume);  // a task

  // Whatever an error in `f` is, it ends here, with a line in the log.
  template <class F> static void Guard(const Entity* who, const char* hook, F f) {
    try {
      f();
    } catch (...) {
      LogFailure(who, hook);
    }
  }
  static void LogFailure(const Entity* who, const char* hook);

  // --- the tree: root has Lasting and the scenes as children
  Object *root, *lasting;
  std::vector<Ref<Object>> scenes;
  Ref<Object> activeScene;
  float loadProgress = 1;  // 1: no scene is being loaded

  // --- time
  double time = 0, real = 0;
  float delta = 0, realDelta = 0, scale = 1;
  float step = 1 / 60.0f;  // of physics
  int frame = 0, frameRate = 60;
  Dice dice;

  // --- parts of the engine that live as long as the world
  std::unique_ptr<class StorageFile> storage;
  std::unique_ptr<class RoutineRunner> routines;
  std::unique_ptr<class PhysicsWorld> physics;
  std::unique_ptr<class Motion> motion;
  std::unique_ptr<class MixingDesk> sound;
  std::unique_ptr<class Fingers> fingers;
  std::unique_ptr<class Layout> layout;
  std::vector<std::unique_ptr<Entity>> services;
  Function<void()> draw;  // set by whoever has something to draw on

  std::deque<std::string> log, errors, warnings;  // the latest lines, and the latest that are errors or warnings
  int logCount = 0, errorCount = 0;               // of all there were
  static inline bool printsLog = false;

 private:
  struct Ending {
    Ref<Entity> who;
    double due;
  };
  struct Later {
    Wait::For phase;
    double due;
    int frame;
    Function<bool()> isMet;
    Function<void()> resume;
  };
  void SetLive(Component* c, bool isLive);
  void Enlist(Component* c);
  void StartNew();
  void CallAll(Component::Hook hook);
  void StepPhysics();
  void ResumeTasks(Wait::For phase);
  void RemoveEnding();
  static void Forget(Object* o);
  template <class F> void ForAllLive(const char* hook, F call);

  std::vector<Ref<Component>> toStart, fixedSteps, updates, lateUpdates;  // whom to call, in the order of enabling
  std::vector<Ending> ending;
  std::vector<Later> later;
  double owed = 0;  // time that physics has yet to make up
};

void* CastTo(Entity* entity, const std::type_info& wanted);
