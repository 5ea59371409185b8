/*
 * Answers one message from a player's socket. AnswerMessage takes it apart, lets the modules judge
 * it and then has Answer carry it out inside Parts::Do. There are two ways to fail: a Refusal or
 * another error is sent back as an answer, while Nonsense and JSON errors return false and so end
 * the socket.
 */
#include "platform/gameserver/local/SocketCalls.h"

namespace gameserver {

// Not a std::exception, so the handler that answers errors can't catch it.
struct Nonsense {};

// Texts, or what else stands here for a sample. Anything else in a message ends the socket.
static void NeedOnly(const Json& message, const Json& samples) {
  // Fields may be missing, but none may be unknown or of another type. Whole numbers and fractions
  // have the same type name, so 1.5 passes for a sample of 0, but "1" doesn't.
  if (!message.is_object()) throw Nonsense();
  for (auto& [name, value] : message.items())
    if (!samples.contains(name) || std::string_view(value.type_name()) != samples[name].type_name()) throw Nonsense();
}

static Json Join(Parts& parts, int socket, const Json& sent) {
  NeedOnly(sent, {{"target", ""}, {"type", 0}, {"persistence", true}, {"hidden", true}});
  enum Type { Any, Room, Person, Group };
  int type = sent.value("type", int(Any));
  auto target = TextOf(sent, "target");
  if (type == Any || type == Room) return {{"channel", parts.channels.Join(socket, Channels::ChannelOfRoom(target))}};
  // Only a group is left as a valid target. Somebody without a state in it counts as Banned.
  auto state = parts.groups.StateOf(parts.channels.PlayerOf(socket).id, target);
  if (type != Group || state.value_or(Groups::Banned) > Groups::Member)
    throw Refusal(Refusal::Malformed, "Invalid channel target");
  return {{"channel", parts.channels.Join(socket, Channels::ChannelOf(target))}};
}

static Json Answer(Parts& parts, int socket, const std::string& kind, const Json& sent) {
  auto& channels = parts.channels;
  auto text = [&](const char* name) { return TextOf(sent, name); };
  if (kind == "ping") {
    NeedOnly(sent, Json::object());
    return {{"pong", Json::object()}};
  }
  if (kind == "channel_join") return Join(parts, socket, sent);
  // Ping and join have checked their own fields above, which this list would refuse.
  NeedOnly(sent, {{"channel_id", ""}, {"message_id", ""}, {"content", ""}});
  if (kind == "channel_leave") {
    channels.Leave(socket, text("channel_id"));
    return Json::object();
  }
  if (kind == "channel_message_send")
    return {{"channel_message_ack", channels.Say(socket, text("channel_id"), text("content"))}};
  if (kind == "channel_message_update")
    return {{"channel_message_ack", channels.Edit(socket, text("channel_id"), text("message_id"), text("content"))}};
  if (kind == "channel_message_remove")
    return {{"channel_message_ack", channels.Remove(socket, text("channel_id"), text("message_id"))}};
  throw Nonsense();
}

// Modules judge it before, by names like ChannelMessageSend. A real server calls it forbidden, whatever their reason
// is.
static void Judge(Parts& parts, Modules& modules, int socket, std::string kind, const Json& message) {
  // "channel_message_send" becomes "channelmessagesend", and Modules::Judge and Register use small
  // letters, so this meets a judge registered as "ChannelMessageSend".
  std::erase(kind, '_');
  try {
    modules.Judge(kind.c_str(), parts.channels.PlayerOf(socket), message);
  } catch (const Refusal& refusal) {
    throw Refusal(Refusal::Forbidden, refusal.what());
  }
}

bool AnswerMessage(Parts& parts, Modules& modules, int socket, const std::string& text) {
  Json answer;
  std::string number;
  try {
    auto message = Parse(text);
    if (!message.is_object()) return false;
    if (!message.value("cid", Json("")).is_string()) return false;
    // {"cid": "7", "ping": {}} loses its cid here, which leaves one field that names the call. The
    // answer is {"pong": {}, "cid": "7"}.
    number = TextOf(message, "cid");
    message.erase("cid");
    if (message.size() != 1) return false;
    auto asked = message.items().begin();
    // Judges run before the change begins, so what their operations store stays even if the call
    // is then refused. Anything but an object needs no judge: NeedOnly rejects it.
    if (asked.value().is_object()) Judge(parts, modules, socket, asked.key(), message);
    answer = parts.Do([&] { return Answer(parts, socket, asked.key(), asked.value()); });
  } catch (const Refusal& refusal) {
    answer = {{"error", {{"code", refusal.code}, {"message", refusal.what()}}}};
  } catch (const Nonsense&) {
    return false;
  } catch (const Json::exception&) {
    // Has to be caught before std::exception, its base, which would answer and keep the socket.
    return false;
  } catch (const std::exception& e) {
    parts.log('E', std::string("a message failed: ") + e.what());
    answer = {{"error", {{"code", Refusal::Failed}, {"message", e.what()}}}};
  }
  // Errors carry the cid, too, so the player can tell which call failed.
  if (!number.empty()) answer["cid"] = number;
  parts.channels.Send(socket, answer);
  return true;
}

}  // namespace gameserver
