/*
 * Runs small operations against the game server and logs their outcome. Trials reach the server
 * through Root(), which picks the initializer and throws when none is ready; Team() throws in the
 * same way when the player has no team, so a trial can use what they return without checks of its
 * own. No session is kept here: a trial that needs one asks the provider for it through Session().
 */
#include "devtools/server/NakamaTester.h"

#include <openssl/pem.h>

#include <fstream>
#include <sstream>

#include "foundation/text/QelUtil.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaTeamManager.h"

DESCRIBE(NakamaTester, nakama, certificatePath, InstallCertificate, RemoveCertificate, SocketSample, SocketInit,
         SocketConnect, SocketInitAndConnect, SocketSendMessage, SocketSendCommand, GetChatHistory, SocketClose,
         ListNotifications, ClearSession, PrintDeviceId, TestDisplayName, LogUserData, LogTeam, CreateTeam, UpdateTeam,
         GetTeams, DeleteTeam, SearchTeam, GetTeamDetails, GetJoinRequests, AcceptJoinRequest, RejectJoinRequest,
         CancelJoinRequest, UpdateTeamScoreAsync, TeamMetadataAsJson, LogDisplayNameCache, RequestKeys,
         TeamRequestsTest, EventTest, DateTest, JsonTest, HandleHelpTest, SendInvalidScore, SendDummyDataSingle,
         SendDummyData, SendDummyDataUsernames, LoadLb, LoadLbAsync, GetUserStars, GetUserStars2, TestComparison,
         SendTournamentScore, GetTournamentData, GetTournamentRecords, UseMockData, GetUnclaimedReward, LogFakeData,
         GetRewards, SetRewardClaimed, SendScore, GetScores, GetChampionsLeagueRank, GetChampionsLeagueRewardRecords,
         GetChampionsLeagueRewardRank, DeleteChampionsLeagueReward, ResetChampionsLeagueData, PrintNextExpiry,
         SavePlayerData, LoadPlayerData, IsFacebookLoggedIn, FacebookLogIn, CheckFbAsync, FacebookLogOut, ListFriends)

void NakamaTester::OnAwake() {
  // A reference that is set already stays if no initializer sits beside this component.
  if (auto beside = Get<NakamaInitializer>()) nakama = beside;
}

NakamaInitializer& NakamaTester::Root() {
  // Chosen anew at each call, so the game's instance may appear after OnAwake. One that exists but
  // isn't initialized counts as none.
  auto root = nakama ? nakama : NakamaInitializer::Instance;
  if (!root || !root->IsInitialized) throw std::runtime_error("This run has no game server.");
  return *root;
}
Task<GameServerSession> NakamaTester::Session() { return Root().SessionProvider->PrepareSessionAsync(); }
NakamaTeam& NakamaTester::Team() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  if (!team) throw std::runtime_error("User is not in a team.");
  return *team;
}

// --- the certificate
static std::string GetCertificate(const std::string& path) {  // and nothing else that the file may have
  // A missing or empty file leaves this text empty; the parse below then finds nothing, and the
  // error names the path.
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  auto pem = text.str();
  std::unique_ptr<BIO, decltype(&BIO_free)> in(BIO_new_mem_buf(pem.data(), int(pem.size())), &BIO_free);
  // Reading the first certificate and writing it out again drops everything around it: from a file
  // with a private key followed by a certificate, only the certificate's block goes on to the
  // client.
  std::unique_ptr<X509, decltype(&X509_free)> certificate(PEM_read_bio_X509(in.get(), nullptr, nullptr, nullptr),
                                                          &X509_free);
  if (!certificate) throw std::runtime_error("There is no certificate in " + path);
  std::unique_ptr<BIO, decltype(&BIO_free)> out(BIO_new(BIO_s_mem()), &BIO_free);
  PEM_write_bio_X509(out.get(), certificate.get());
  char* written = nullptr;
  // The pointer leads into memory that the BIO owns, so the text has to be copied into a string
  // before the BIO is freed at the end of the function.
  auto length = BIO_get_mem_data(out.get(), &written);
  return {written, std::size_t(length)};
}
Trial NakamaTester::InstallCertificate() {
  Client().TrustTestServer(GetCertificate(certificatePath));
  Log::Info("Installed certificate.");
  co_return;
}
Trial NakamaTester::RemoveCertificate() {
  Client().TrustTestServer("");
  Log::Info("Removed certificate.");
  co_return;
}

// --- who the player is
Trial NakamaTester::ListNotifications() {
  constexpr int most = 100;
  auto session = co_await Session();
  auto notifications = co_await Client().ListNotificationsAsync(session, most);
  for (auto& one : notifications) Log::Info("Subject: {0}; Content: {1}", one.Subject, one.Content);
  if (notifications.empty()) Log::Info("There are no notifications.");
}
Trial NakamaTester::ClearSession() {
  Root().SessionProvider->ClearSession();
  Log::Info("Session cleared.");
  co_return;
}
Trial NakamaTester::PrintDeviceId() {
  constexpr std::size_t shown = 4;
  auto id = Root().SessionProvider->DeviceId();
  // The smaller of the two keeps the subtraction from going below zero: "abcdef12" gives
  // "...ef12", and "abc" gives "...abc".
  Log::Info("...{0}", id.substr(id.size() - std::min(shown, id.size())));
  co_return;
}
Trial NakamaTester::TestDisplayName(std::string name) {
  Log::Info("Is '{0}' allowed? {1}", name, QelUtil::IsDisplayNameValid(name));
  co_return;
}
Trial NakamaTester::LogUserData() {
  auto session = co_await Session();
  auto account = co_await Client().GetAccountAsync(session);
  auto refresh = Root().TeamManager->RefreshCurrentUserTeamAsync();
  Log::Info("UserId: {0}. Username: {1}. Display name: {2}.", session.UserId, session.Username,
            account.User.DisplayName);
  // Awaited after the account is logged, so that line is there even if the refresh fails. The team
  // is read only after this, since the refresh may change it.
  co_await refresh;
  if (auto team = NakamaTeamManager::CurrentUserTeam()) Log::Info("{0}", team->ToLogString());
}
