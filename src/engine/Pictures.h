// What is kept in memory of the pictures that were drawn.
#pragma once

struct Pictures {
  static void BeginScene();  // now only it is seen: what others have shown may go
};
