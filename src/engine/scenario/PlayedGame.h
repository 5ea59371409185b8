// The game in the hands of a scenario: without a window, on a data folder of its own that is empty at first, with a
// fixed clock and seed. Every run of a scenario sees the same.
#pragma once
#include <csignal>
#include <filesystem>
#include <map>

#include "engine/DateTime.h"
#include "engine/Function.h"
#include "engine/drawing/Device.h"
#include "engine/scenario/LogReader.h"
#include "engine/storage/TemporaryFolder.h"

class World;

class PlayedGame {
 public:
  explicit PlayedGame(std::string firstScene);  // none: the game that runs already, whose frames go on by themselves
  ~PlayedGame();
  bool IsOurs() const { return isOurs; }

  void AtStart(std::string name, Function<void()> change);  // before the first scene
  void StoreAtStart(std::filesystem::path folder);          // a copy of it, in place of all that is stored
  void Start();                                             // ends the one that runs, as a player does
  void Quit();
  void Kill();                        // without any farewell
  void GoOnWith(std::string device);  // the next start is on that one, which is empty at first

  void Play(int frames);  // of 1/60 s
  void SetClock(DateTime utc);
  void AdvanceClock(TimeSpan span);
  void Leave(TimeSpan span);  // for another app, and come back
  void SetScreen(Vector2 pixels);
  void TakePicture(const std::string& name);
  void Record(const std::string& name);

  LogReader log;
  static inline volatile std::sig_atomic_t isEnding = 0;  // somebody wants the program to end: Play fails

 private:
  void Close();
  void WaitForAnswers();
  std::filesystem::path Shot(const std::string& name) const;

  bool isOurs;
  std::string firstScene;
  std::filesystem::path DataFolder() const { return devices.at(onDevice)->path; }
  std::string onDevice = "phone";
  std::map<std::string, std::unique_ptr<TemporaryFolder>> devices;  // by their names
  std::filesystem::path toStore;                                    // at the next start
  std::unique_ptr<World> world;
  std::unique_ptr<Device> device;
  struct Change {
    std::string name;
    Function<void()> make;
  };
  std::vector<Change> changes;
  DateTime clock{2026, 1, 5, 9, 0, 0, DateTime::Kind::Utc};  // while no game runs
  double waited = 0;                                         // for the answers that are still to come
};
