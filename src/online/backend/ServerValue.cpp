/*
 * Changes a stored object without overwriting what others have written meanwhile. Change reads
 * text and version, lets the caller decide on the new text, and has Replace store it for that
 * version only. A refusal starts the next round with a fresh read, until Tries gives up.
 */
#include "online/backend/ServerValue.h"

#include "engine/Log.h"

void ServerValue::Tries::Next() {
  // The count starts at 20, so the twentieth refusal throws.
  if (--left == 0) throw std::runtime_error("others have changed it on the server each time, or it isn't taken");
}

Task<ServerValue::Copy> ServerValue::Read(GameServerSession session) {
  ApiStorageObjectId id{collection, key, session.UserId, ""};
  auto found = co_await client.ReadStorageObjectsAsync(session, std::vector(1, id));
  // If nothing is found, the version stays "*", with which Nakama writes only where no object
  // exists yet.
  Copy copy;
  if (!found.empty()) {
    copy.Text = found[0].Value;
    copy.Version = found[0].Version;
  }
  co_return copy;
}

Task<std::optional<ServerValue::Copy>> ServerValue::Replace(GameServerSession session, std::string version,
                                                            ServerText next, Objects others) {
  constexpr int refused = 400;
  Copy copy;
  copy.Text = next;
  try {
    if (next) {
      ApiStorageObject object;
      object.Collection = collection;
      object.Key = key;
      object.Value = *next;
      object.Version = version;
      // Put first, so that its new version is the first in the answer.
      others.insert(others.begin(), object);
      auto stored = co_await client.WriteStorageObjectsAsync(session, others);
      copy.Version = stored.at(0).Version;
    } else {
      ApiStorageObjectId id{collection, key, session.UserId, version};
      co_await client.DeleteStorageObjectsAsync(session, std::vector(1, id));
    }
  } catch (const ApiResponseException& refusal) {
    if (refusal.StatusCode != refused) throw;
    Log::Info("{0} has changed on the server: {1}", key, refusal.what());
    co_return std::nullopt;
  }
  co_return copy;
}

Task<bool> ServerValue::Change(GameServerSession session, Function<ServerText(const ServerText& there)> next,
                               Objects others) {
  for (Tries tries;; tries.Next()) {
    auto there = co_await Read(session);
    auto wanted = next(there.Text);
    // Also true if nothing is there and nothing is wanted.
    if (wanted == there.Text) co_return false;
    auto stored = co_await Replace(session, there.Version, wanted, others);
    if (stored) co_return true;
  }
}
