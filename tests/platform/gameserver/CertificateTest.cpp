/*
 * Checks that the HTTP client and the socket hand over a token only on a TLS line whose
 * certificate is vouched for and names the host they asked for. A server thread on a local port
 * shows a self-signed certificate and counts its visitors and those who sent it something after
 * the handshake. It never answers, so each connection fails and only the two counts tell a refusal
 * from trust. They are running totals, so the steps of the test depend on their order.
 */
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "Awaited.h"
#include "platform/gameserver/GameServerSocket.h"

// Says that it is the game server at 127.0.0.1, in a certificate that it has written itself.
class Impostor {
 public:
  explicit Impostor(const std::string& certificateFile) {
    auto* key = EVP_EC_gen("P-256");
    auto* certificate = X509_new();
    // The number counts from zero: 2 stands for X.509 version 3, which extensions need.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    auto* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("here"), -1, -1, 0);
    // Issuer and subject are the same, so the certificate can serve as its own root once somebody
    // trusts it.
    X509_set_issuer_name(certificate, name);
    // Only the IP address is named, so a visitor who asked for localhost must refuse even a
    // trusted certificate.
    auto* place = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(certificate, place, -1);
    X509_EXTENSION_free(place);
    X509_sign(certificate, key, EVP_sha256());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);
    auto* file = std::fopen(certificateFile.c_str(), "w");
    PEM_write_X509(file, certificate);
    std::fclose(file);
    // The context keeps its own references to certificate and key.
    X509_free(certificate);
    EVP_PKEY_free(key);

    // Port 0 lets the system choose; getsockname then reads which one it is.
    sockaddr_in at{};
    at.sin_family = AF_INET;
    at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof at;
    if (bind(door, reinterpret_cast<sockaddr*>(&at), length) || listen(door, 5) ||
        getsockname(door, reinterpret_cast<sockaddr*>(&at), &length))
      throw std::runtime_error("no port");
    port = ntohs(at.sin_port);
    thread = std::thread([this] { Serve(); });
  }
  ~Impostor() {
    // Wakes the thread from accept, which then fails and ends the loop. The door is closed only
    // after the thread is done with it.
    shutdown(door, SHUT_RDWR);
    thread.join();
    close(door);
    SSL_CTX_free(context);
  }
  int port = 0;
  std::atomic<int> visits = 0, believed = 0;

 private:
  void Serve() {
    // Writing to a visitor who has hung up would otherwise end the whole process.
    sigset_t lostLine;
    sigemptyset(&lostLine);
    sigaddset(&lostLine, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &lostLine, nullptr);
    for (int visitor; (visitor = accept(door, nullptr, nullptr)) >= 0; close(visitor)) {
      auto* line = SSL_new(context);
      SSL_set_fd(line, visitor);
      char said[100];
      // Counted before the visit, so whoever sees the visit sees this, too.
      if (SSL_accept(line) == 1 && SSL_read(line, said, sizeof said) > 0) ++believed;
      ++visits;
      SSL_free(line);
    }
  }
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  int door = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::thread thread;
};

TEST(GameServerCertificate, MustBeTrue) {
  TestWorld world;
  TemporaryFolder folder;
  std::filesystem::create_directories(folder.path);
  auto file = folder.path + "/certificate.pem";
  Impostor impostor(file);
  GameServerSession session;
  session.AuthToken = "secret";
  auto open = [&](const char* host) {
    GameServerSocket socket({"https", host, impostor.port, "key"});
    EXPECT_ANY_THROW(Awaited(world, socket.ConnectAsync(session, true, 30, "en")));
  };
  HttpGameServerClient client({"https", "127.0.0.1", impostor.port, "key"});
  EXPECT_ANY_THROW(Awaited(world, client.GetAccountAsync(session)));
  open("127.0.0.1");
  // The client may have failed before the server's thread has counted, hence the waiting.
  ASSERT_TRUE(Until(world, [&] { return impostor.visits == 2; }));
  EXPECT_EQ(impostor.believed, 0) << "nobody has told it a token";

  setenv("SSL_CERT_FILE", file.c_str(), 1);  // from now on somebody vouches for it
  open("127.0.0.1");
  open("localhost");
  unsetenv("SSL_CERT_FILE");
  ASSERT_TRUE(Until(world, [&] { return impostor.visits == 4; }));
  EXPECT_EQ(impostor.believed, 1) << "where it says it is, and nowhere else";

  std::stringstream certificate;
  certificate << std::ifstream(file).rdbuf();
  client.Trust(certificate.str());
  EXPECT_ANY_THROW(Awaited(world, client.GetAccountAsync(session)));
  // The trust comes along with the client's address. Client and this socket raise the count from 1
  // to 3; the last visit has a fresh address and adds nothing.
  GameServerSocket socket(client.Address());
  EXPECT_ANY_THROW(Awaited(world, socket.ConnectAsync(session, true, 30, "en")));
  open("127.0.0.1");
  ASSERT_TRUE(Until(world, [&] { return impostor.visits == 7; }));
  EXPECT_EQ(impostor.believed, 3) << "this client trusts it, and nobody else";
}
