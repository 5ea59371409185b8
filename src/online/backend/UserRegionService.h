// The player's region names the boards on which he stands, and the teams that are proposed to him. It is the language
// that the device had at the first start, and stays that for good.
#pragma once
#include "engine/Object.h"

class IUserRegionService : public Entity {
 public:
  virtual std::string UserRegionCode() = 0;  // "ENGLISH"
};

class SimpleUserRegionService : public IUserRegionService {
 public:
  std::string UserRegionCode() override;
  static std::string InitializeUserRegion();
  // One of the 43 that have boards; UNKNOWN for any other language.
  static std::string CodeOf(std::string_view language);

 private:
  std::string _userRegionCode;
};
