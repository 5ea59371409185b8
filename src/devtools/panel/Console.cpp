// A line for the words of journeys. It shows what they answer. A name alone lists what the class or the object has.
// While a line is done the panel is folded, as it would cover what is tapped.
#include "devtools/panel/Inspector.h"
#include "devtools/panel/TestManager.h"
#include "devtools/panel/WonByTool.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/scenario/Scenario.h"

class Console : public Component {
 public:
  void RunLine();

 private:
  void OnDestroyed() override {  // who leaves test mode takes his time with him
    DeviceClock::Advance(TimeSpan() - moved);
  }
  void OnAwake() override {
    line->Ended.Add(this, [this](std::string) {
      if (!Pointer::WasPressed()) RunLine();  // the enter key; whoever taps something else isn't done
    });
  }
  bool TryInspect(const std::string& what);
  Routine Do(std::string what);
  void Answer(std::string what);
  void FindField();

  Ref<TextField> line;
  Ref<Label> answer;
  Ref<Inspector> inspector;
  Scenario scenario;
  TimeSpan moved;          // of the device's clock
  Ref<TextField> writing;  // of the game: the last one that was tapped
};
DESCRIBE(Console, line, answer, inspector, RunLine)

void Console::RunLine() {
  auto what = line->Text;
  line->Set("");
  if (!what.empty()) TestManager::Instance->Run(Do(std::move(what)));
}

static std::string NameIn(const std::string& line) {  // "" if it is more than a name, or a step
  Words words(line);
  auto name = words.IsEmpty() ? "" : words.Take("a name").text;
  return words.IsEmpty() && name != "back" ? name : "";
}

bool Console::TryInspect(const std::string& what) {
  inspector->object->SetActive(false);
  try {
    auto name = NameIn(what);
    if (name.empty()) return false;
    inspector->Show(name);
    inspector->object->SetActive(true);
    Answer("");
  } catch (const std::exception& problem) {
    Answer(problem.what());
  }
  return true;
}

Routine Console::Do(std::string what) {
  if (TryInspect(what)) co_return;
  TestManager::Instance->Fold(true);
  co_await EndOfFrame();  // a picture has nothing of it either
  if (writing && what.starts_with("write ")) writing->Begin();
  auto before = DeviceClock::UtcNow();
  try {
    auto said = NoteIfWonBy([&] { return scenario.Do(what); });
    Answer(said.empty() ? "ok" : said);
  } catch (const std::exception& problem) {
    Answer(problem.what());
  }
  moved = moved + (DeviceClock::UtcNow() - before);
  constexpr int framesOfTap = 4;
  for (int frame = 0; frame < framesOfTap; ++frame) co_await NextFrame();
  FindField();
  TestManager::Instance->Fold(false);
}

void Console::FindField() {
  for (auto& field : Scenes::FindAll<TextField>())
    if (field->IsWriting() && !field->object->IsBelow(TestManager::Instance->object)) writing = field;
}
void Console::Answer(std::string what) {
  answer->Text = what;
  answer->object->SetActive(!what.empty());
  if (!what.empty()) Log::Info("Console | {0}", what);
}
