// Until the interface is there.
#include "engine/Input.h"
#include "engine/Interface.h"
[[gnu::weak]] Area Frame::Area() const { return area; }
[[gnu::weak]] Vector2 Screen::Size() { return {1080, 1920}; }
