/*
 * Reads whole or cut numbers from a text field, with blanks around them ignored, and gives back
 * nothing when the text doesn't fit, so that each caller decides what a refusal means. TakeNumber
 * builds on NumberIn and also empties the field and logs. A small component clears a field when
 * writing in it begins.
 */
#include "devtools/panel/features/TestField.h"

#include "engine/ReadNumber.h"
#include "foundation/text/Trimmed.h"

std::optional<int> NumberIn(const Ref<TextField>& field) { return ReadNumber<int>(Trimmed(field->Text)); }
std::optional<int> CutNumberIn(const Ref<TextField>& field) {
  // Keeps the cast below within int, as a double beyond that range has no defined result. The cast
  // drops the fraction towards zero: -12.7 gives -12.
  constexpr double longest = 1e9;
  auto number = ReadNumber<double>(Trimmed(field->Text));
  return number && std::abs(*number) < longest ? std::optional(int(*number)) : std::nullopt;
}
std::optional<int> TakeNumber(const Ref<TextField>& field, const char* refusal) {
  auto number = NumberIn(field);
  field->Set("");
  if (!number) Log::Warning("{0}", refusal);
  return number;
}

// What is written takes the place of what stood there.
class EmptyWhenTapped : public Component {
  void OnUpdate() override {
    auto field = Get<TextField>();
    // The exchange stores this frame's state and returns the last one, so this is true only in the
    // frame where writing begins. Without the comparison the text would be wiped in every frame
    // while it is typed.
    bool hasBegun = !std::exchange(isWriting, field->IsWriting()) && isWriting;
    if (hasBegun) field->Set("");
  }
  bool isWriting = false;
};
DESCRIBE(EmptyWhenTapped)
