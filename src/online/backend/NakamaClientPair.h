// The game's one client: each call goes to the testers' or the players' server, as the player is one now.
#pragma once
#include "engine/Function.h"
#include "engine/Storage.h"
#include "platform/gameserver/GameServerClient.h"

class NakamaClientPair : public GameServerClient {
 public:
  NakamaClientPair(std::unique_ptr<GameServerClient> test, std::unique_ptr<GameServerClient> production,
                   Function<bool()> isTestUser)
      : _testClient(std::move(test)), _productionClient(std::move(production)), _isTestUser(std::move(isTestUser)) {
    _testClient->Trust(testCertificate);
  }

  GameServerClient& Client() const { return _isTestUser() ? *_testClient : *_productionClient; }
  // The testers' server can have a certificate that nobody else vouches for. The players' server can't.
  void TrustTestServer(std::string certificate) {
    testCertificate = certificate;
    _testClient->Trust(std::move(certificate));
  }
  GameServerAddress Address() const override { return Client().Address(); }

  Event<void(std::string token)> SessionRefused;  // it doesn't count any more

  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    try {
      co_return co_await Client().Call(std::move(method), std::move(path), authorization, std::move(body));
    } catch (const ApiResponseException& refusal) {
      constexpr int unauthorized = 401;
      if (refusal.StatusCode == unauthorized) SessionRefused.Raise(authorization.substr(authorization.find(' ') + 1));
      throw;
    }
  }

 private:
  std::unique_ptr<GameServerClient> _testClient, _productionClient;
  Function<bool()> _isTestUser;
  static constexpr Stored<std::string> testCertificate{"testServerCertificate"};
};
