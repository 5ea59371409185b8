// Keeps files for players, by who they are to a social network or to the maker of their phone: so they find them on
// each of their devices.
//
//   auto session = co_await BackendService::Instance->LoginWithFacebook(accessToken);
//   auto address = co_await BackendService::Instance->InitiateFileUpload(session, "PlayerData");
//   ... an HTTP PUT to that address ...
//   co_await BackendService::Instance->FinalizeFileUpload(session, "PlayerData", address);  // now others find it
//
// All fail with a BackendException if the service refuses, else if it can't be reached.
#pragma once
#include "engine/Service.h"

struct BackendException : std::runtime_error {
  static constexpr int UploadIsPending = 1350;  // a former one was never ended: abort it
  BackendException(int code, const std::string& message) : std::runtime_error(message), Code(code) {}
  int Code;
};

struct BackendSession {  // is secret
  BackendSession() {}
  std::string PlayerId;  // may be shown and reported
  std::string Ticket;
};

struct BackendFile {
  std::string Name, Address;  // to download it from, for a while
};

class BackendService : public Entity {
 public:
  static inline Service<BackendService> Instance;

  // An account that is new is made.
  virtual Task<BackendSession> LoginWithFacebook(std::string accessToken) = 0;
  virtual Task<BackendSession> LoginWithApple(std::string identityToken) = 0;

  // --- files. Until an upload is finalized, the old file is there, and no other upload of it can begin.
  virtual Task<std::vector<BackendFile>> GetFiles(BackendSession session) = 0;
  virtual Task<std::string> InitiateFileUpload(BackendSession session, std::string name) = 0;  // where to put it
  // Fails if another upload has taken its place.
  virtual Task<> FinalizeFileUpload(BackendSession session, std::string name, std::string address) = 0;
  virtual Task<> AbortFileUpload(BackendSession session, std::string name) = 0;
  virtual Task<> DeleteFile(BackendSession session, std::string name) = 0;

  // One of the service's own operations, such as "deletePlayer". Answers with its result as JSON.
  virtual Task<std::string> ExecuteCloudScript(BackendSession session, std::string operation) = 0;
};
