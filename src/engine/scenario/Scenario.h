// Journeys as data: text files with one step a line, played through the same touches that a player makes.
//
//   given pref lastOpenedLevel 37            what was stored before the start; 0.5 or 1.0 is a float, "37" a text
//   given level 20                           it is won, and nothing waits on the map: level 21 comes next
//   given clock 2026-12-18T11:00:00Z
//   given screen 1080 2400                   in pixels, for this start and those after it; else 1080 x 1920
//   given LocalAds.Refuses true              any described member
//   given call LocalRemoteConfig.Change TeamOpeningLevel 15
//   given folder old-player                  what an older game has stored: a copy of a folder beside this file
//   start                                    boots the game; again: a restart on the same data
//   until scene Map0 within 10               in seconds of the game; any expectation can stand here
//   wait 2.5
//   tap "LevelButton 38"                     an object, where it is on the screen
//   tap WindowManager.activeWindow           an object can also be named by a member that refers to it,
//   tap GoToLevelPlacement                   or by a class that is on it
//   tap "PLAY"                               or, if none is called that, a text that can be read: all of it
//   tap "PLAY"                               once more at once: the same spot, whatever is there by now
//   tap "PLAY" twice in 0.2                  the second time 0.2 seconds later, also there; works with places, too
//   tap at 540 960                           from the lower left; every screen is 1080 wide
//   drag 540 1200 to 540 600 in 0.2
//   write "Ann Lee"                          with the device's keyboard, into the field that was tapped
//   back                                     the device's back key
//   expect text "LEVEL 38"                   whole words that can be read; also: expect no text ...
//   expect object "PlayerIcon" active        also: expect no object ...
//   expect pref coinTotal 25                 also > 25; what isn't stored is 0; also: expect no pref ...
//   expect GameRelevantDatas.MinimumMatchAmount == 2       also != < <= > >=
//   expect "PlayerIcon"/PlayerIconMove.IsMoving == false   a member, or what an operation answers
//   expect LevelStarController.TryGetLevelStarValue 3 == 2
//   expect log "LEVEL WIN"                   a new line with this part; other errors than these fail the scenario;
//                                            also: expect no log ...
//   call LifeController.AddLife 1            any described operation; objects by their name
//   set LocalAds.Refuses false
//   clock +15m                               the player sets it: s, m, h or d, also back
//   away +2h                                 in another app, and back; the device's clock has gone on for so long
//   resize 1080 1440                         the window gets another size, as in: given screen
//   shot level-38.png                        a picture, in the folder shots beside the program
//   record level-38.wav                      what is heard until the game ends, in the same folder
//   kill                                     ends the game without any farewell
//   device tablet                            the player closes the game; the next start is on another device, empty at
//                                            first, with the same servers and services. The first one is the "phone"
//   steps play-level.txt                     those of another file, from the folder steps beside this one
#pragma once
#include "engine/scenario/PlayedGame.h"
#include "engine/scenario/Words.h"

class Scenario {
 public:
  Scenario() : Scenario("") {}                // in the game that runs: for its console
  explicit Scenario(std::string firstScene);  // with a game of its own

  std::string Do(std::string_view line);  // its answer. Fails with what is wrong, or was seen in place of the expected
  void Play(std::string_view text);       // all lines, to the end of the game; fails with the line's number first
  void PlayFile(const std::filesystem::path& file);

 private:
  using Step = Function<void()>;
  Step Read(std::string_view line);
  Step ReadAll(std::string_view text);
  void Run(const Step& step);
  Step Given(Words& words);
  Step Start(Words& words);
  Step Kill(Words& words);
  Step Device(Words& words);
  Step Wait(Words& words);
  Step Until(Words& words);
  Step Expect(Words& words);
  Step Tap(Words& words);
  Step Drag(Words& words);
  Step Write(Words& words);
  Step Back(Words& words);
  Step Call(Words& words);
  Step Set(Words& words);
  Step Clock(Words& words);
  Step Away(Words& words);
  Step Resize(Words& words);
  Step Shot(Words& words);
  Step Record(Words& words);
  Step Steps(Words& words);

  PlayedGame game;
  std::string answer;            // of the operation that was called last
  std::filesystem::path folder;  // of the file that is played
  struct {
    std::string name;
    Vector2 at;
    int until = -1;  // this frame
  } tapped;
};

// Plays each on empty data, in the game's first scene. Prints file:line and what was seen for the first step that
// fails, and the latest warnings. Returns what the program should: 0 if all went well.
int PlayScenarios(const std::vector<std::string>& files);
