// In a journey the player goes on on another device: servers and services know what they knew. Only what belongs to the
// device itself stays there.
#include "engine/Given.h"

namespace fs = std::filesystem;

static void Replace(const fs::path& from, const fs::path& to) {
  fs::remove_all(to);
  if (fs::exists(from)) fs::copy(from, to, fs::copy_options::recursive);
}

static auto bringServices = Given::Device.Always([](const fs::path& before, const fs::path& now) {
  auto from = before / "files", to = now / "files";
  fs::create_directories(to / "stand-ins");
  for (auto* server : {"gameserver", "backend"}) Replace(from / server, to / server);
  if (!fs::exists(from / "stand-ins")) return;
  for (auto& service : fs::directory_iterator(from / "stand-ins")) {
    auto name = service.path().filename();
    bool isDevices =
        name == "facebook.json" || name == "apple.json" || name == "connectivity.json" || name == "notifications.json";
    if (!isDevices) Replace(service.path(), to / "stand-ins" / name);
  }
});
