// The program: the game in its window, or the job that the command line asks for.
#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

#include "GameWindow.h"
#include "devtools/GameEconomyData.h"
#include "engine/data/Check.h"
#include "engine/scenario/Scenario.h"
#include "engine/storage/TemporaryFolder.h"
#include "platform/gameserver/local/LocalGameServer.h"

// The exit code is 0 without faults and 1 with them, so a script can act on it. The folder is
// declared before the world and therefore outlives it.
static int CheckAllContent() {
  TemporaryFolder folder;
  World world(folder.path);
  auto faults = CheckContent();
  for (auto& fault : faults) std::printf("%s\n", fault.c_str());
  std::printf("content: %d faults\n", int(faults.size()));
  return faults.empty() ? 0 : 1;
}

// Two games at once would overwrite each other's progress. The system lifts the lock when the program ends.
static bool IsOnlyOne(const std::string& dataFolder) {
  // LOCK_NB makes a second game fail at once instead of waiting for the first to end. The file is
  // left open, since closing it would give up the lock. If it can't be opened at all, the game may
  // still run.
  int file = open((dataFolder + "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0;
}

// SDL hands over the memory of the path, so it is copied and freed before the access check can
// throw. The path ends with a separator, which is why IsOnlyOne appends a bare name.
static std::string DataFolder() {
  char* path = SDL_GetPrefPath("", "tumbix");
  if (!path) throw std::runtime_error(Format("There is no place to keep what is played: {0}", SDL_GetError()));
  std::string folder = path;
  SDL_free(path);
  if (access(folder.c_str(), W_OK)) throw std::runtime_error(Format("Tumbix can't write to {0}", folder));
  return folder;
}

static int PlayInWindow() {
  auto folder = DataFolder();
  if (!IsOnlyOne(folder)) throw std::runtime_error("Tumbix is already running.");
  World::printsLog = true;
  GameWindow game(folder);
  game.Start();
  while (game.PlayFrame()) {}
  game.world.Quit();
  return 0;
}

// Until somebody ends it.
static int ServeAlone(const std::vector<std::string>& arguments) {
  TemporaryFolder unkept;
  sigset_t endings;
  sigemptyset(&endings);
  for (int ending : {SIGINT, SIGTERM}) sigaddset(&endings, ending);
  // Blocked before the server exists, because threads inherit the mask of their creator. The
  // signals then stay pending for sigwait instead of ending the process.
  pthread_sigmask(SIG_BLOCK, &endings, nullptr);
  LocalGameServer server(arguments.size() > 1 ? arguments[1] : unkept.path, "defaultkey", LocalGameServer::Clock::World,
                         std::stoi(arguments[0]));
  std::printf("http://127.0.0.1:%d\n", server.Port());
  // Output to a pipe is buffered, and the program now sleeps; without this a reader would wait for
  // the address.
  std::fflush(stdout);
  int ending = 0;
  // Returns 0 when one of the two signals arrives, which becomes the exit code.
  return sigwait(&endings, &ending);
}

static int PrintEconomy() {
  GameEconomyData economy;
  economy.FillConcept();
  std::printf("%s", economy.Table().c_str());
  return 0;
}

int main(int count, char** words) {
  std::vector<std::string> arguments(words + 1, words + count);
  try {
    if (arguments.empty()) return PlayInWindow();
    std::string job = arguments[0];
    // The jobs see only their own arguments: "--game-server 8080 data" leaves 8080 at index 0 and
    // data at index 1.
    arguments.erase(arguments.begin());
    if (job == "--check-content") return CheckAllContent();
    if (job == "--scenario" && !arguments.empty()) return PlayScenarios(arguments);
    if (job == "--game-server" && !arguments.empty()) return ServeAlone(arguments);
    if (job == "--economy") return PrintEconomy();
    std::printf(
        "tumbix                               plays in a window\n"
        "tumbix --scenario FILE...            plays journeys without one\n"
        "tumbix --check-content               looks for faults in content/\n"
        "tumbix --game-server PORT [FOLDER]   is a game server, whose data stay in the folder\n"
        "tumbix --economy                     derives what things are worth from what a level is\n");
    // A job that lacks its arguments also ends here, with the usage and exit code 2.
    return job == "--help" ? 0 : 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
