// All obstacles and other placed objects of the running level. They lie below it.
#pragma once
#include "engine/Component.h"

class LevelObjsManager : public SceneSingleton<LevelObjsManager> {};
