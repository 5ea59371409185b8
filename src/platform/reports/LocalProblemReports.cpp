/*
 * Takes reports into a list instead of sending them anywhere, and writes their pictures to files.
 */
#include "engine/Storage.h"
#include "platform/StandIn.h"
#include "platform/reports/ProblemReports.h"

DESCRIBE(ProblemReport, address, text, picture, version, player, language, level)

// Keeps reports: LocalProblemReports.Sent.0.text. Their pictures are files beside it, whose names stand there.
class LocalProblemReports : public ProblemReports, public StandIn {
 public:
  LocalProblemReports() : StandIn("reports") { Recall(this); }
  ~LocalProblemReports() override { Remember(this); }

  Task<> Send(ProblemReport report) override {
    co_await Answer();
    if (Refuses) throw std::runtime_error("the report was refused");
    if (!report.picture.empty()) {
      // The number is the index that the report is about to get in Sent: the first picture is
      // report-0.png.
      auto file = Format("stand-ins/report-{0}.png", Sent.size());
      // The exchange hands the picture's bytes to Write and leaves the file's name in their place,
      // so the list never holds the bytes.
      Files::Write(file, std::exchange(report.picture, file));
    }
    Sent.push_back(std::move(report));
    Remember(this);
  }

 private:
  std::vector<ProblemReport> Sent;
};
DESCRIBE(LocalProblemReports, Sent)
