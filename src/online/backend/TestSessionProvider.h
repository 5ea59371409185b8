// An account that testers share on all their devices.
#pragma once
#include "online/backend/NakamaSessionProvider.h"

class TestSessionProvider : public NakamaSessionProvider {
 public:
  TestSessionProvider(GameServerClient& client, std::string email, std::string password)
      : NakamaSessionProvider(client), _email(std::move(email)), _password(std::move(password)) {
    ClearSession();  // the device's own account isn't meant
  }
  std::string DeviceId() override;

 private:
  Task<GameServerSession> Authenticate() override { return client.AuthenticateEmailAsync(_email, _password, true); }
  std::string _email, _password;
};
