// What is kept on the device: single values and files. Reading costs nothing; what is written is safe at the end of the
// frame. A process killed at any moment finds the old or the new value, never half of one. A power cut costs the values
// of the last moments at most, but may empty a file.
#pragma once
#include "engine/Event.h"

template <class T>
concept Storable = std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, std::string>;

//   inline Stored<int> coinTotal{"coinTotal"};
//   coinTotal = coinTotal + 5;
//   static auto showCoins = coinTotal.Changed().Always([](int coins) { ... });
template <Storable T> class Stored {
  using Plain = std::conditional_t<std::is_same_v<T, std::string>, const char*, T>;

 public:
  constexpr explicit Stored(const char* key, Plain fallback = Plain()) : key(key), fallback(fallback) {}
  T Get() const;
  operator T() const { return Get(); }
  const Stored& operator=(T value) const;
  bool Exists() const;
  void Delete() const;
  Event<void(T value)>& Changed() const;  // after each write

 private:
  const char* key;
  Plain fallback;
};

// The same for keys that are put together in play. A value is kept with its type; read as another, it gives the
// fallback.
class Storage {
 public:
  static int Get(std::string_view key, int fallback);
  static float Get(std::string_view key, float fallback);
  static std::string Get(std::string_view key, const char* fallback);
  static void Set(std::string_view key, int value);
  static void Set(std::string_view key, float value);
  static void Set(std::string_view key, std::string value);
  static bool Exists(std::string_view key);
  static void Delete(std::string_view key);
  static void Copy(std::string_view from, std::string_view to);  // with its type; where nothing is, nothing will be
  static void DeleteAll();
  static std::vector<std::string> Keys();
  static void Save();  // now, not at the end of the frame
};

// Files in the folder that the game has to itself on the device. Paths are relative to it and can't leave it.
class Files {
 public:
  static std::string Folder();
  static bool Exists(std::string_view path);
  static std::string Read(std::string_view path);                    // fails if there is none
  static void Write(std::string_view path, std::string_view bytes);  // whole or not at all; makes folders as needed
  static void Delete(std::string_view path);                         // a folder with all in it
  static std::vector<std::string> List(std::string_view folder);
};
