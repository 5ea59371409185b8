// What players can ask for over HTTP.
#pragma once
#include "platform/gameserver/local/Door.h"
#include "platform/gameserver/local/Modules.h"

namespace gameserver {

Answer AnswerCall(Parts& parts, Modules& modules, const std::string& key, const Question& question);

}  // namespace gameserver
