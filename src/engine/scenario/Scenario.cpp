/*
 * Turns lines of text into steps and plays them against a game. Read takes one line apart, checks
 * it and returns a closure; Run calls that closure and turns exceptions and newly logged errors
 * into a single failure. ReadAll does this for a whole text, with line numbers in front of what
 * goes wrong, while Do handles one line and gives back its answer. What can be checked without a
 * game fails on reading, the rest on playing. Steps share the game, the last tap, and the folder
 * against which file names are resolved while reading.
 */
#include "engine/scenario/Scenario.h"

#include <charconv>

#include "engine/Given.h"
#include "engine/Hand.h"
#include "engine/ReadNumber.h"
#include "engine/Time.h"
#include "engine/data/Bound.h"
#include "engine/data/Folders.h"
#include "engine/interface/Fingers.h"
#include "engine/scenario/Expectation.h"
#include "engine/storage/StorageFile.h"
#include "engine/world/World.h"

Scenario::Scenario(std::string firstScene) : game(std::move(firstScene)) {}

Scenario::Step Scenario::Read(std::string_view line) {
  struct Verb {
    std::string_view name;
    Step (Scenario::*read)(Words&);
    // Defaults for the rows below: a row that gives neither needs a running world and takes no
    // time, so it also works in a game that isn't our own.
    bool needsGame = true, takesTime = false;
  };
  static constexpr Verb verbs[] = {
      {"given", &Scenario::Given, false, true},
      {"start", &Scenario::Start, false, true},
      {"kill", &Scenario::Kill, true, true},
      {"device", &Scenario::Device, false, true},
      {"wait", &Scenario::Wait, true, true},
      {"away", &Scenario::Away, true, true},
      {"resize", &Scenario::Resize, true, true},
      {"until", &Scenario::Until, true, true},
      {"drag", &Scenario::Drag, true, true},
      {"tap", &Scenario::Tap},
      {"write", &Scenario::Write},
      {"back", &Scenario::Back},
      {"expect", &Scenario::Expect},
      {"call", &Scenario::Call},
      {"set", &Scenario::Set},
      {"clock", &Scenario::Clock, false},
      {"shot", &Scenario::Shot},
      {"record", &Scenario::Record},
      {"steps", &Scenario::Steps, false, true},
  };
  Words words(line);
  // A line that is blank or only a comment gives an empty function, which ReadAll leaves out and
  // Run ignores.
  if (words.IsEmpty()) return {};
  auto name = words.Take("a step").text;
  auto verb = std::find_if(std::begin(verbs), std::end(verbs), [&](auto& v) { return v.name == name; });
  if (verb == std::end(verbs)) throw std::runtime_error(Format("there is no step \"{0}\"", name));
  // Refused before its reader runs, so none of the words behind the name matter yet.
  if (verb->takesTime && !game.IsOurs()) throw std::runtime_error(Format("\"{0}\" works only in a file", name));
  auto step = (this->*verb->read)(words);
  // The reader has to use up the line: "wait 2 3" fails here because of the 3.
  words.End();
  // Whether a world exists is asked only when the step is played. On reading, the "start" further
  // up hasn't happened yet, so the same check there would refuse every file.
  return [step = std::move(step), needsGame = verb->needsGame] {
    if (needsGame && !World::IsThere()) throw std::runtime_error("no game runs: \"start\" comes first");
    step();
  };
}

// The exception is held back as text, so that errors logged during the same step can be added to
// it. A step that throws nothing still fails if the log has new errors.
void Scenario::Run(const Step& step) {
  if (!step) return;
  std::string problem;
  try {
    step();
  } catch (const std::exception& e) {
    problem = e.what();
  }
  if (World::IsThere() && game.IsOurs()) problem += game.log.NewErrors();
  if (!problem.empty()) throw std::runtime_error(problem);
}
std::string Scenario::Do(std::string_view line) {
  // Only "call" fills the answer; without this, the next step of another kind would return the old
  // one.
  answer.clear();
  Run(Read(line));
  return answer;
}

// --- the game as a whole
static StorageFile::Value StoredValueOf(const Words::Word& word) {
  // Quotes decide the type: "37" in quotes stays a text, though it looks like a number.
  if (word.isQuoted) return word.text;
  // Whole numbers come first, since 25 could be read as a float as well. So 37 is stored as an int
  // and 0.5 as a float, and what is no number stays a text.
  if (auto whole = ReadNumber<int>(word.text)) return *whole;
  if (auto real = ReadNumber<float>(word.text)) return *real;
  return word.text;
}

static Vector2 TakePlace(Words& words) {
  // Two declarations in a row fix the order, x before y. As arguments of one call they could be
  // evaluated in either order.
  float x = words.TakeNumber("a place"), y = words.TakeNumber("a place");
  return {x, y};
}

// Nothing is changed when such a step is played: it hands named work to the game, which is to do
// it at the start. The values are parsed already on reading, so a malformed number or missing word
// shows before anything runs.
Scenario::Step Scenario::Given(Words& words) {
  if (words.TakeIf("clock")) {
    auto time = DateTime::FromText(words.Take("a moment").text);
    return [this, time] { game.AtStart("clock", [this, time] { game.SetClock(time); }); };
  }
  if (words.TakeIf("pref")) {
    auto key = words.Take("a stored value").text;
    auto value = StoredValueOf(words.Take("its value"));
    return [this, key, value] { game.AtStart(key, [key, value] { World::Now().storage->Set(key, value); }); };
  }
  if (words.TakeIf("screen")) {
    Vector2 pixels = TakePlace(words);
    return [this, pixels] { game.AtStart("screen", [this, pixels] { game.SetScreen(pixels); }); };
  }
  if (words.TakeIf("level")) {
    int level = int(words.TakeNumber("a level"));
    return [this, level] { game.AtStart("level", [level] { Given::Level.Raise(level); }); };
  }
  if (words.TakeIf("folder")) {
    // The path is built and checked while reading, when folder is that of the file being read. On
    // playing it could already be another one.
    auto stored = folder / words.Take("a folder").text;
    if (!std::filesystem::is_directory(stored)) throw std::runtime_error("there is no folder " + stored.string());
    return [this, stored] { game.StoreAtStart(stored); };
  }
  if (words.TakeIf("call")) {
    // Taken as written, with its quotes, for CallOperation gets a whole line and not single words.
    auto line = words.TakeRest();
    return [this, line] { game.AtStart(line, [line] { CallOperation(line); }); };
  }
  // Whatever matched no keyword above is the path of a member, so a new keyword has to be tested
  // before this. A keyword in quotes ends up here too, since TakeIf ignores quoted words.
  auto path = words.Take("pref, level, clock, screen, folder, call or a member").text,
       value = words.Take("its value").text;
  return [this, path, value] { game.AtStart(path, [path, value] { WriteMember(path, value); }); };
}
Scenario::Step Scenario::Resize(Words& words) {
  Vector2 pixels = TakePlace(words);
  return [this, pixels] { game.SetScreen(pixels); };
}
Scenario::Step Scenario::Start(Words&) {
  return [this] { game.Start(); };
}
Scenario::Step Scenario::Kill(Words&) {
  return [this] { game.Kill(); };
}

Scenario::Step Scenario::Device(Words& words) {
  return [this, name = words.Take("a name for the device").text] { game.GoOnWith(name); };
}

// --- time
static int FramesIn(float seconds) { return int(std::lround(seconds * 60)); }

Scenario::Step Scenario::Wait(Words& words) {
  // Time is counted in frames, 60 to a second and rounded to the nearest: 2.5 becomes 150.
  int frames = FramesIn(words.TakeNumber("a number of seconds"));
  return [this, frames] { game.Play(frames); };
}
Scenario::Step Scenario::Until(Words& words) {
  auto expectation = ReadExpectation(words, game.log);
  words.Need("within");
  int frames = FramesIn(words.TakeNumber("a number of seconds"));
  return [this, expectation = std::move(expectation), frames] {
    // An expectation answers with what was seen instead, or with nothing if it holds. It is asked
    // once before any frame, so what is true already costs no time; "within 10" then allows up to
    // 600 frames, with another look after each.
    std::string seen = expectation();
    for (int frame = 0; frame < frames && !seen.empty(); ++frame) {
      game.Play(1);
      seen = expectation();
    }
    if (!seen.empty()) throw std::runtime_error(seen);
  };
}
static TimeSpan SpanIn(const std::string& text) {  // "+15m"
  float count = 0;
  bool isSigned = text.starts_with('+') || text.starts_with('-');
  auto* end = text.data() + text.size();
  // from_chars accepts no leading plus, so the sign is skipped here and applied below. For "+15m"
  // it reads 15 and stops at the m.
  auto result = std::from_chars(text.data() + isSigned, end, count);
  // Exactly one character has to be left for the unit: "+15" and "+15min" both fail, and so does
  // "15m" without its sign.
  if (isSigned && result.ec == std::errc() && result.ptr + 1 == end) {
    if (text[0] == '-') count = -count;
    if (*result.ptr == 's') return TimeSpan::Seconds(count);
    if (*result.ptr == 'm') return TimeSpan::Minutes(count);
    if (*result.ptr == 'h') return TimeSpan::Hours(count);
    if (*result.ptr == 'd') return TimeSpan::Days(count);
  }
  throw std::runtime_error(Format("\"{0}\" is no span of time like +15m", text));
}
Scenario::Step Scenario::Clock(Words& words) {
  auto span = SpanIn(words.Take("a span of time").text);
  return [this, span] { game.AdvanceClock(span); };
}
Scenario::Step Scenario::Away(Words& words) {
  auto span = SpanIn(words.Take("a span of time").text);
  return [this, span] { game.Leave(span); };
}

// --- what the player does
static Fingers& PlayersFingers() { return *World::Now().fingers; }

static int TakeSecondTap(Words& words) {  // after how many frames; 0: there is none
  if (!words.TakeIf("twice")) return 0;
  words.Need("in");
  // At least one frame, because 0 means that there is no second tap. 0.2 seconds give 12 frames,
  // and 0.001 would round to 0.
  return std::max(1, FramesIn(words.TakeNumber("a number of seconds")));
}
Scenario::Step Scenario::Tap(Words& words) {
  bool isPlace = words.TakeIf("at");
  auto place = isPlace ? TakePlace(words) : Vector2();
  auto name = isPlace ? "" : words.Take("an object or a text").text;
  int pause = TakeSecondTap(words);
  // A single tap is allowed in any game, so the table can't refuse this; only the pause between
  // two taps needs a game of our own.
  if (pause > 0 && !game.IsOurs()) throw std::runtime_error("a second tap works only in a file");
  return [=, this] {
    // The same name in the very frame in which the last tap ended means the same spot, without a
    // new search: the object may be gone by now. Any step in between that moves the frame on makes
    // this false, and the name is looked up again. Places are never treated so, as they need no
    // search.
    bool isSecond = !isPlace && tapped.name == name && tapped.until == Time::Frame();
    if (!isSecond) tapped = {name, isPlace ? place : Hand::PlaceOf(name)};
    if (pause > 0) {
      Hand::Tap(tapped.at);
      game.Play(pause);
    }
    Hand::Tap(tapped.at);
    game.Play(2);
    // Noted after the two frames have been played, since the next line is compared with the frame
    // in which this one ends.
    tapped.until = Time::Frame();
  };
}
Scenario::Step Scenario::Drag(Words& words) {
  Vector2 from = TakePlace(words);
  words.Need("to");
  Vector2 to = TakePlace(words);
  words.Need("in");
  // At least one frame, or the division below would be by zero.
  int frames = std::max(1, FramesIn(words.TakeNumber("a number of seconds")));
  return [=, this] {
    PlayersFingers().Press(0, from);
    game.Play(1);
    for (int frame = 1; frame <= frames; ++frame) {
      // Each position is worked out from the start, so rounding doesn't add up. From 540 1200 to
      // 540 600 in 0.2 seconds there are 12 moves of 50: the first goes to 1150, the last exactly
      // to 600.
      PlayersFingers().Move(0, from + (to - from) * (float(frame) / float(frames)));
      game.Play(1);
    }
    PlayersFingers().Release(0, to);
    game.Play(1);
  };
}
Scenario::Step Scenario::Write(Words& words) {
  auto letters = words.Take("a text").text;
  return [=, this] {
    PlayersFingers().Write(letters);
    game.Play(1);
  };
}
Scenario::Step Scenario::Back(Words&) {
  return [this] {
    PlayersFingers().Press(Key::Back);
    game.Play(1);
  };
}

// --- what is seen and reached
Scenario::Step Scenario::Expect(Words& words) {
  // Looks just once, at the moment the step is played; Until is the one that waits.
  return [expectation = ReadExpectation(words, game.log)] {
    if (auto seen = expectation(); !seen.empty()) throw std::runtime_error(seen);
  };
}
Scenario::Step Scenario::Call(Words& words) {
  // TakeRest would return an empty text without complaint, so Take is called here for its error
  // alone.
  if (words.IsEmpty()) words.Take("an operation");
  return [this, line = words.TakeRest()] { answer = CallOperation(line); };
}
Scenario::Step Scenario::Set(Words& words) {
  auto path = words.Take("a member").text, value = words.Take("its value").text;
  // Written at once into the running game, unlike a member under "given", which waits for the
  // start.
  return [path, value] { WriteMember(path, value); };
}
Scenario::Step Scenario::Shot(Words& words) {
  return [this, name = words.Take("a file").text] { game.TakePicture(name); };
}
Scenario::Step Scenario::Record(Words& words) {
  return [this, name = words.Take("a file").text] { game.Record(name); };
}

// --- whole files
static void At(const auto& place, auto work) {  // an error says where it happened
  try {
    work();
  } catch (const std::exception& error) {
    throw std::runtime_error(Format("{0}: {1}", place, error.what()));
  }
}

// All lines are read before the first is played: a mistake at the end shows at once.
Scenario::Step Scenario::ReadAll(std::string_view text) {
  struct Line {
    int number;
    Step step;
  };
  std::vector<Line> lines;
  // Counts blank lines and comments too, so the numbers match those in an editor.
  for (int number = 1; !text.empty(); ++number) {
    // The last line may have no newline; find then gives npos, which the minimum turns into the
    // rest of the text.
    auto end = std::min(text.find('\n'), text.size());
    At(number, [&] {
      if (auto step = Read(text.substr(0, end))) lines.push_back({number, std::move(step)});
    });
    // Removes the newline as well. Without the minimum, a last line that has none would remove one
    // character more than there is, which a string_view doesn't allow.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return [this, lines = std::move(lines)] {
    for (auto& line : lines) At(line.number, [&] { Run(line.step); });
  };
}

void Scenario::Play(std::string_view text) {
  ReadAll(text)();
  // Quitting gets the same treatment as a step, so its failure has a place as well: the number of
  // newlines, which is 2 for two lines that both end with one.
  At(std::ranges::count(text, '\n'), [this] {
    Run([] {
      if (World::IsThere()) World::Now().Quit();
    });
  });
}

static std::string ReadSteps(const std::filesystem::path& path) {
  auto text = ReadFile(path);
  if (!text) throw std::runtime_error("there is no file " + path.string());
  return std::move(*text);
}
void Scenario::PlayFile(const std::filesystem::path& file) {
  // Has to be set before the text is read, because "given folder" and "steps" look up their files
  // while reading.
  folder = file.parent_path();
  try {
    Play(ReadSteps(file));
  } catch (const std::exception& error) {
    // Added out here, behind the message with all its line numbers, so the warnings appear once
    // however deeply the steps were nested.
    throw std::runtime_error(error.what() + (World::IsThere() ? game.log.LatestWarnings() : ""));
  }
}
Scenario::Step Scenario::Steps(Words& words) {
  auto name = words.Take("a file").text;
  // While the other file is read its own folder counts, so "steps" within it looks in steps/steps,
  // and "given folder" beside it.
  auto around = std::exchange(folder, folder / "steps");
  Step steps;
  At(name, [&] { steps = ReadAll(ReadSteps(folder / name)); });
  folder = around;
  // Named again here, since the At above covers only the reading.
  return [name, steps = std::move(steps)] { At(name, [&] { steps(); }); };
}
