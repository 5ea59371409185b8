/*
 * Keeps a line of typed text and decides which field the keyboard writes into. Writing and erasing
 * both go through Set, which cleans and shortens the text and raises Changed only if it differs.
 * Which field is written in is held once, in the fingers of the world, so beginning in one ends
 * the other.
 */
#include <SDL.h>

#include "engine/Interface.h"
#include "engine/Text.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"

DESCRIBE(TextField, Text, MaxLength, Shown, Hint, Changed, Ended, Set, Begin, End, IsWriting)

// --- letters, of one to four bytes
static bool GoesOn(char byte) { return (byte & 0xC0) == 0x80; }
// Moves on by at least one byte, so a stray middle byte can't stall Shortened.
static std::size_t EndOfLetter(std::string_view text, std::size_t from) {
  do ++from;
  while (from < text.size() && GoesOn(text[from]));
  return from;
}
static std::string Shortened(std::string_view text, int letters) {
  std::size_t end = 0;
  while (letters-- > 0 && end < text.size()) end = EndOfLetter(text, end);
  return std::string(text.substr(0, end));
}

void TextField::Set(std::string text) {
  // The byte is taken as unsigned, or those of longer letters could count as below a space.
  std::erase_if(text, [](unsigned char c) { return c < ' ' || c == 127; });
  if (MaxLength > 0) text = Shortened(text, MaxLength);
  if (text == Text) return;
  Text = text;
  Changed.Raise(std::move(text));
}
void TextField::Write(std::string_view letters) { Set(Text + std::string(letters)); }
void TextField::Erase() {
  // Steps over the tail of a longer letter: of C3 A9 it passes A9, and the cut below takes C3 too.
  auto end = Text.size();
  while (end > 0 && GoesOn(Text[end - 1])) --end;
  Set(Text.substr(0, end ? end - 1 : 0));
}

// --- who is being written in
bool TextField::IsWriting() const { return World::Now().fingers->writing.Get() == this; }
void TextField::Begin() {
  auto& writing = World::Now().fingers->writing;
  if (IsWriting() || !IsLive()) return;
  // Must come before the change, for End does nothing in a field that is no longer the one written
  // in.
  if (writing) writing->End();
  writing = this;
  SDL_StartTextInput();
}
void TextField::End() {
  if (!IsWriting()) return;
  World::Now().fingers->writing = {};
  SDL_StopTextInput();
  Ended.Raise(Text);
}

void TextField::OnLateUpdate() {
  // A caret that comes and goes would push a text to and fro that doesn't begin at the left.
  auto showsCaret = [this] { return Shown->Align != Label::Side::Left || std::fmod(World::Now().real, 1) < 0.6; };
  if (Shown) Shown->Text = Text + (IsWriting() && showsCaret() ? "|" : "");
  if (Hint) Hint->object->SetActive(Text.empty() && !IsWriting());
}
