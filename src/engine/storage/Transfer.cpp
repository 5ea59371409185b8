/*
 * Asks one HTTP question through libcurl and leaves the status and body, or an error text, in
 * reply. The constructor sets the options; AddHeader, Send, SetMethod and Trust add to them and
 * belong before Run, which blocks its thread until the end. Receive gathers the body meanwhile,
 * and Finish judges the result. Cancel works from another thread through an atomic flag and a
 * wakeup of the poll.
 */
#include "engine/storage/Transfer.h"

#include <curl/curl.h>

static constexpr std::size_t longest = 16 << 20;  // of an answer, unpacked

static bool IsOnThisMachine(const std::string& url) {
  auto* parts = curl_url();
  char* host = nullptr;
  // A URL that can't be parsed counts as elsewhere. Its host stays null then, and isRead keeps the
  // null from being compared.
  bool isRead = !curl_url_set(parts, CURLUPART_URL, url.c_str(), 0) && !curl_url_get(parts, CURLUPART_HOST, &host, 0);
  bool isHere = isRead && (std::string_view(host) == "127.0.0.1" || std::string_view(host) == "localhost");
  curl_free(host);
  curl_url_cleanup(parts);
  return isHere;
}

// Before each question, also after a redirect from this machine: that can lead elsewhere.
static int IsSafeWay(void* easy, char*, char*, int, int) {
  char* url = nullptr;
  curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &url);
  bool isSafe = std::string_view(url).starts_with("https:") || IsOnThisMachine(url);
  return isSafe ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

Transfer::Transfer(const std::string& url, float timeoutSeconds) : url(url), timeout(timeoutSeconds) {
  // libcurl must be set up before its other calls. A static local does it once, even if several
  // threads make their first Transfer together.
  static const auto isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
  (void)isReady;
  easy = curl_easy_init();
  multi = curl_multi_init();
  curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
  bool isHere = IsOnThisMachine(url);
  if (isHere) curl_easy_setopt(easy, CURLOPT_PROXY, "");  // it needs none
  auto* safe = isHere ? "http,https" : "https";           // anybody on the way from elsewhere could change the answer
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, safe);
  curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, safe);
  curl_easy_setopt(easy, CURLOPT_PREREQFUNCTION, &IsSafeWay);
  curl_easy_setopt(easy, CURLOPT_PREREQDATA, easy);
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
  // At least 1, because libcurl takes 0 as no limit at all: 0.0001 seconds would round to 0.
  curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::max(1L, std::lround(timeoutSeconds * 1000)));
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);       // waits for no name server when it is cancelled
  curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");  // whatever can be unpacked
  curl_easy_setopt(easy, CURLOPT_USERAGENT, "Tumbix");
  curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, error);
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Receive);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
}

Transfer::~Transfer() {
  curl_multi_remove_handle(multi, easy);
  curl_easy_cleanup(easy);
  curl_multi_cleanup(multi);
  curl_slist_free_all(headers);
}

void Transfer::AddHeader(const char* header) {
  // The list is freed in the destructor and not here, since libcurl keeps the pointer and doesn't
  // copy the list.
  headers = curl_slist_append(headers, header);
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
}

void Transfer::SetMethod(const char* method) { curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, method); }

void Transfer::Trust(const std::string& certificate) {
  curl_blob pem{const_cast<char*>(certificate.data()), certificate.size(), CURL_BLOB_COPY};
  curl_easy_setopt(easy, CURLOPT_CAINFO_BLOB, &pem);  // the system's folder of certificates stays in use
}

void Transfer::Send(std::string text) {
  // libcurl doesn't copy the posted text either, so it has to live in this object until the
  // transfer ends.
  json = std::move(text);
  AddHeader("Content-Type: application/json");
  curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(json.size()));
  curl_easy_setopt(easy, CURLOPT_POSTFIELDS, json.data());
}

std::size_t Transfer::Receive(char* bytes, std::size_t, std::size_t count, void* transfer) {
  auto& self = *static_cast<Transfer*>(transfer);
  // Checked before the bytes are added, so the body never grows beyond the limit. An answer of
  // exactly that length is accepted.
  self.isTooLong = self.reply.body.size() + count > longest;
  if (self.isTooLong) return 0;  // ends it
  self.reply.body.append(bytes, count);
  return count;
}

void Transfer::Run() {
  curl_multi_add_handle(multi, easy);
  int running = 1, left = 0;
  while (running && !isCancelled) {
    if (curl_multi_perform(multi, &running) != CURLM_OK) break;
    // Waits up to a second for the network. A wakeup that comes just before the poll isn't lost:
    // libcurl lets the next poll return at once.
    if (running) curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
  }
  // A cancelled transfer has left no message, and then counts as aborted.
  auto* end = curl_multi_info_read(multi, &left);
  Finish(end ? end->data.result : CURLE_ABORTED_BY_CALLBACK);
}

void Transfer::Finish(int result) {
  // This means that an answer came, not that it is a good one: a 404 ends here too, with its
  // status and body and no error.
  if (result == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    reply.status = int(status);
    return;
  }
  // Part of a body may have come before the failure; nobody should take it for the answer.
  reply.body.clear();
  if (isTooLong) reply.error = "the answer is too long";
  else reply.error = *error ? error : curl_easy_strerror(CURLcode(result));
}

void Transfer::Cancel() {
  isCancelled = true;
  curl_multi_wakeup(multi);
}
