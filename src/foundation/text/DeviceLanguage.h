// The language that the device is set to, and the game's texts in it. Languages go by their English names.
#pragma once
#include "engine/Service.h"

class DeviceLanguage : public Entity {
 public:
  static inline Service<DeviceLanguage> Instance;
  std::string Name = "English";
  void AskSystem();  // journeys and tests don't: they say which it is

  static std::string Parse(std::string_view name);  // "german" is "German"; fails if there is no such language
};

// What the game shows from now on. English stands in for a language without translation.
void LoadLocalization(std::string language = DeviceLanguage::Instance->Name);
