/*
 * Acts as another player by calls that block. The constructor signs in with a device id, Ask and
 * Call go over HTTP with the token from there, and Say opens a wire for a single message. Send
 * does the HTTP requests and throws on a status that isn't expected. For Say, the wire's thread
 * adds what it hears to a HeardTexts, where the calling thread waits for the part it needs.
 */
#include "platform/gameserver/OtherPlayer.h"

#include <openssl/sha.h>

#include <condition_variable>
#include <mutex>

#include "engine/Base64.h"
#include "engine/Log.h"
#include "engine/storage/Transfer.h"
#include "platform/gameserver/GameServerWire.h"

OtherPlayer::OtherPlayer(GameServerAddress where, const std::string& secret, const std::string& name)
    : address(std::move(where)) {
  // The device id is a hash of, say, "everybody's/Ben", so the same secret and name lead to the
  // same account each time.
  auto known = secret + "/" + name;
  unsigned char device[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(known.data()), known.size(), device);
  Json sent{{"id", ToBase64Url({reinterpret_cast<const char*>(device), sizeof device})}};
  // There is no token yet, so this goes through Send and not Ask, with the server key as user name
  // and no password.
  auto key = "Basic " + ToBase64(address.ServerKey + ":");
  auto session = Send("POST", "/v2/account/authenticate/device?create=true", key, sent, 200);
  token = session["token"];
  auto claims = token.substr(token.find('.') + 1);
  id = Json::parse(FromBase64Url(claims.substr(0, claims.find('.'))))["uid"];
  // Needs the token set above. An account that was there before keeps its name.
  if (session.value("created", false)) Ask("PUT", "/v2/account", {{"display_name", name}});
}

OtherPlayer::Json OtherPlayer::Send(const char* method, const std::string& path, const std::string& authorization,
                                    const Json& sent, int fine) const {
  Transfer transfer(Format("{0}://{1}:{2}{3}", address.Scheme, address.Host, address.Port, path), 30);
  transfer.AddHeader(("Authorization: " + authorization).c_str());
  transfer.Send(sent.is_null() ? "" : sent.dump());
  transfer.SetMethod(method);
  transfer.Run();
  auto& reply = transfer.reply;
  // With a `fine` of 404, say, that refusal's body is returned like an answer. The error leaves
  // out what follows '?' in the path.
  if (reply.status != 200 && reply.status != fine)
    throw std::runtime_error(path.substr(0, path.find('?')) + ": " + reply.error + reply.body);
  return Json::parse(reply.body);
}
OtherPlayer::Json OtherPlayer::Ask(const char* method, const std::string& path, const Json& sent, int fine) const {
  return Send(method, path, "Bearer " + token, sent, fine);
}
std::string OtherPlayer::Call(const char* module, const Json& payload, int fine) const {
  // The payload goes as a text within JSON: {"a":1} is sent as "{\"a\":1}".
  return Ask("POST", std::string("/v2/rpc/") + module, payload.dump(), fine).value("payload", "");
}

// What the wire's thread hears, for the one that waits.
class HeardTexts {
 public:
  void Add(std::string text) {
    std::lock_guard lock(mutex);
    // Nothing is taken out again, so Await also finds what came before it was called.
    all += text;
    changed.notify_all();
  }
  void Await(const std::string& part) {
    std::unique_lock lock(mutex);
    if (!changed.wait_for(lock, std::chrono::seconds(10), [&] { return all.find(part) != all.npos; }))
      throw std::runtime_error("the game server doesn't answer a message");
  }

 private:
  std::mutex mutex;
  std::condition_variable changed;
  std::string all;
};

void OtherPlayer::Say(const std::string& group, const std::string& json) const {
  // Shared with the ends, since the wire's thread may still call them after Say has returned.
  auto heard = std::make_shared<HeardTexts>();
  GameServerWire::Ends ends;
  ends.opened = [heard](const std::string& error) { heard->Add(error.empty() ? "open" : error); };
  ends.received = [heard](const std::string& text) { heard->Add(text); };
  ends.closed = [] {};
  auto wire = GameServerWire::Open(address, "/ws?lang=en&token=" + token, 10, std::move(ends));
  heard->Await("open");
  static constexpr int toGroup = 3;
  Json join{{"target", group}, {"type", toGroup}, {"persistence", true}, {"hidden", true}};
  wire->Send(Json{{"cid", "1"}, {"channel_join", join}}.dump());
  heard->Await(R"("cid":"1")");
  // The channel's id is put together from the type and the group, not read from the answer to the
  // join.
  Json message{{"channel_id", "3." + group + ".."}, {"content", json}};
  wire->Send(Json{{"cid", "2"}, {"channel_message_send", message}}.dump());
  heard->Await(R"("cid":"2")");
  wire->Close();
}
