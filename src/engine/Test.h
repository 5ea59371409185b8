// A world for tests: empty, without a window, with its own time, chance and an empty data folder.
#pragma once
#include <gtest/gtest.h>

#include "engine/Component.h"
#include "engine/storage/TemporaryFolder.h"

class TestWorld {
 public:
  TestWorld();
  ~TestWorld();
  void Restart();  // as after closing the game: objects and services are new, what was stored is still there

  Ref<Object> Load(std::string_view json);  // an object as in a template
  template <class T> Ref<T> Load(std::string_view json) { return Load(json)->template GetInChildren<T>(); }
  void Define(std::string_view path, std::string_view json);  // a template or, below scenes/, a scene for this test

  void Frames(int count = 1);  // of 1/50 s, each with one fixed step
  void Play(float seconds);
  void Tap(Vector2 screen);  // down, a frame, up, a frame
  std::string Log() const;   // what was logged, a line each
  std::string News();        // what was logged since the last call

  // Described members and operations, private ones too: Read("Chest.Coins"), Call("Chest.AddCoins 5").
  std::string Read(std::string_view member);
  std::string Call(std::string_view operation);

 private:
  void Begin();
  TemporaryFolder dataFolder;
  int seen = 0;
};
