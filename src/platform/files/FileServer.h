// Where the files lie that the game downloads while it is played, such as newer prices.
#pragma once
#include "engine/Service.h"

class FileServer : public Entity {
 public:
  static inline Service<FileServer> Instance;
  virtual std::string AddressOf(std::string path) = 0;  // of "/economy_v3.json"; ask anew for each download
};
