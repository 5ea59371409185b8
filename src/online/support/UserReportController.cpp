/*
 * Runs the problem report form from opening to sending. CreateReport takes the picture and opens
 * the window, CheckMailAndSetSubmitButton tidies the address, and Submit gathers the report and
 * waits until it is sent or fails. They share the state, which outlasts closing the form. Refresh
 * derives from it and the address what is shown and usable, so it has to follow a change of
 * either.
 */
#include "online/support/UserReportController.h"

#include "app/popups/SupportSlots.h"
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/Trimmed.h"
#include "platform/reports/ProblemReports.h"

DESCRIBE(UserReportController, form, thanks, picture, textInput, emailInput, emailEmptyImage, progress, submitButton,
         UnusableLook, CreateReport, CheckMailAndSetSubmitButton, CheckMailAddress, Submit)

static auto create = SupportSlots::CreateReport.Always(
    [] { WindowManager::Instance->object->GetInChildren<UserReportController>()->CreateReport(); });

void UserReportController::CreateReport() {
  auto windows = WindowManager::Instance;
  if (windows->IsOpen(object)) return;
  // After a sent report the form starts afresh. A failed one keeps its state, so its message still
  // stands on reopening.
  if (state == State::Sent) state = State::Writing;
  if (state != State::Sending) {
    auto all = windows->object->Get<Group>();
    all->Alpha = 0;  // the picture is to show what lies under the settings
    picture->Take();
    all->Alpha = 1;
  }
  auto settings = windows->activeWindow;  // they come back after it; where the page opened it there are none
  if (settings) windows->CloseWindow(settings);
  windows->OpenWindow(object, WindowOpenOrders::TopPriority);
  if (settings) windows->OpenWindow(settings, WindowOpenOrders::NormalPriority);
}

// --- the address
static bool IsDotted(std::string_view text, std::string_view marks) {  // words with single dots between them
  // Bytes from 128 up pass, so letters outside ASCII count in UTF-8. Being unsigned, none reaches
  // isalnum as a negative value.
  auto isPart = [marks](unsigned char c) { return c >= 128 || std::isalnum(c) || marks.find(char(c)) != marks.npos; };
  bool hasEnds = !text.empty() && text.front() != '.' && text.back() != '.';
  return hasEnds && text.find("..") == text.npos &&
         std::ranges::all_of(text, [&](char c) { return c == '.' || isPart(c); });
}
// Splits at the first @. A second one lands in the domain, where it is no permitted mark, so a@b@c
// fails. An empty half fails too, while a@b passes without a dot.
bool UserReportController::CheckMailAddress(std::string_view email) {
  auto at = email.find('@');
  return at != email.npos && IsDotted(email.substr(0, at), "!#$%&'*+-/=?^_`{|}~") &&
         IsDotted(email.substr(at + 1), "-");
}

void UserReportController::CheckMailAndSetSubmitButton() {
  if (state == State::Failed) state = State::Writing;
  emailInput->Set(std::string(Trimmed(emailInput->Text)));
  Refresh();
}

// --- what it shows
void UserReportController::Refresh() {
  bool isValid = CheckMailAddress(emailInput->Text), isSending = state == State::Sending;
  form->SetActive(state != State::Sent);
  thanks->SetActive(state == State::Sent);
  emailEmptyImage->SetActive(!isValid);
  progress->object->SetActive(isValid && (isSending || state == State::Failed));
  progress->Key = isSending ? "reportSending" : "reportFailed";
  textInput->IsUsable = emailInput->IsUsable = !isSending;
  submitButton->IsUsable = isValid && !isSending;
  UnusableLook->SetActive(!submitButton->IsUsable);
}

// --- sending
Task<> UserReportController::Submit() {
  if (!submitButton->IsUsable) co_return;
  textInput->End();
  emailInput->End();
  ProblemReport report;
  report.address = emailInput->Text;
  report.text = textInput->Text;
  report.picture = picture->Png();
  report.version = VersionChangeDetector::CurrentVersion();
  report.player = playerId;
  report.language = Texts::Language();
  report.level = StaticPlayerPref::LastOpenedLevel();
  state = State::Sending;
  // Comes before the wait, as it locks the fields and the button: a second press then ends at the
  // first check.
  Refresh();
  try {
    co_await ProblemReports::Instance->Send(std::move(report));
    state = State::Sent;
    // Only the text goes, the address stays for the next report. After a failure both stay, and
    // the button can be used again.
    textInput->Set("");
  } catch (const std::exception& e) {
    Log::Warning("The report wasn't sent: {0}", e.what());
    state = State::Failed;
  }
  Refresh();
}
