// Log lines and texts with places: Format("{0}_{1}", "Normal", 7) is "Normal_7".
#pragma once
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/Enum.h"

// Turns mixed values into texts for log lines and other strings. Each argument converts implicitly
// to a Printed, which makes its text at once; FormatAll gets these with the pattern, and Log
// passes the result to Write with a letter for the level.
class Entity;

class Printed {  // anything that can stand in a text
 public:
  Printed(std::string_view s) : text(s) {}
  Printed(const std::string& s) : text(s) {}
  // Without this one a literal would pick the bool constructor, as pointer to bool beats a
  // conversion to a class, and print "True".
  Printed(const char* s) : text(s) {}
  Printed(bool b) : text(b ? "True" : "False") {}
  // Characters count as integers here: 'A' gives "65".
  Printed(std::integral auto n) : text(std::to_string(n)) {}
  Printed(float n) : text(Shortest(n)) {}
  Printed(double n) : text(Shortest(n)) {}
  template <class E>
  requires std::is_enum_v<E> Printed(E e) : text(NameOf(e)) {}
  std::string text;
  static std::string Shortest(float n);  // that reads back as the same number
  static std::string Shortest(double n);
};
std::string FormatAll(std::string_view text, std::initializer_list<Printed> values);
template <class... T> std::string Format(std::string_view text, const T&... values) {
  return FormatAll(text, {values...});
}

std::string ReadableName(const std::type_info& type);  // of a class: "GiftChest"

class Log {
 public:
  // The text is built before Write is called, so every call costs that work, whatever becomes of
  // the line.
  template <class... T> static void Info(std::string_view text, const T&... v) { Write('I', FormatAll(text, {v...})); }
  template <class... T> static void Warning(std::string_view text, const T&... v) {
    Write('W', FormatAll(text, {v...}));
  }
  template <class... T> static void Error(std::string_view text, const T&... v) { Write('E', FormatAll(text, {v...})); }
  static void Write(char level, const std::string& line);
};
