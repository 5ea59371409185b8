// What players can ask for over their socket.
#pragma once
#include "platform/gameserver/local/Modules.h"

namespace gameserver {

// Sends the answer. False if the message makes no sense, which ends the socket.
bool AnswerMessage(Parts& parts, Modules& modules, int socket, const std::string& text);

}  // namespace gameserver
