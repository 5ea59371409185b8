/*
 * Answers questions about players' skill from a web server of its own. AddressOf writes the status
 * and delay into the path, in front of the question; Reply takes them out again and has AnswerTo
 * work out the JSON. Reply runs on the server's thread, so the path carries all it needs and it
 * reads no member. If the settings name an Address, questions go there instead.
 */
#include <cmath>

#include "engine/Content.h"
#include "engine/OrderedMap.h"
#include "platform/StandIn.h"
#include "platform/segmentation/SegmentationService.h"
#include "platform/web/WebServer.h"

struct SegmentationServiceSettings {
  std::string Address;  // of a public service; "": this machine
};
DESCRIBE(SegmentationServiceSettings, Address)
static const Table<SegmentationServiceSettings> settings{"settings.json", "segmentationService"};

using Values = OrderedMap<std::string, std::string>;

// Takes one part after the other off the front. Both calls of min guard the ends, for a name
// without "=" and for the last part: "a&b=2" gives "" for a and "2" for b. A name that comes twice
// keeps its last value.
static Values ReadQuery(std::string_view query) {  // "level=12.3&segment_no=1"
  Values values;
  while (!query.empty()) {
    auto part = query.substr(0, query.find('&'));
    auto name = part.substr(0, part.find('='));
    values[std::string(name)] = part.substr(std::min(name.size() + 1, part.size()));
    query.remove_prefix(std::min(part.size() + 1, query.size()));
  }
  return values;
}

// A level is worth the moves that were left in it. Quantiles go from 1, the weakest players, to 10.
class LocalSegmentationService : public SegmentationService, public StandIn {
 public:
  LocalSegmentationService() : StandIn("segmentation") { Recall(this); }
  ~LocalSegmentationService() override { Remember(this); }

  std::string AddressOf(std::string question) override {
    if (!settings->Address.empty()) return settings->Address + question;
    // A problem goes before Status: the connection is then closed without an answer. Both are
    // fixed in the address at this moment, so a later change needs a new address.
    int status = Problem().empty() ? Status : WebServer::NoAnswer;
    return Format("{0}/{1}/{2}/{3}", server.Address(), status, Delay, question);
  }

  int Status = 200;  // another one comes with an answer that doesn't count

 private:
  static WebServer::Answer Reply(const WebServer::Question& asked) {
    auto& path = asked.path;  // "/200/0.05/leveldesign/additive_move?level=12.3"
    WebServer::Answer answer;
    answer.status = std::atoi(path.c_str() + 1);
    // Starts behind the second slash and stops at the third: 0.05 in the example, as atoi has read
    // 200 before it.
    answer.delay = std::strtof(path.c_str() + path.find('/', 1) + 1, nullptr);
    auto query = path.find('?');
    // The query is cut off before the last slash is looked for, since a slash in one of its values
    // would be taken for the question's.
    auto question = path.substr(0, query);
    answer.body = AnswerTo(question.substr(question.rfind('/') + 1), ReadQuery(path.substr(query + 1)));
    return answer;
  }
  static std::string AnswerTo(const std::string& question, Values about) {
    auto number = [&](const char* name) { return std::strtod(about[name].c_str(), nullptr); };
    // Rounds up, then keeps to 1 to 10: 3.2 gives 4, 0 gives 1 and 14 gives 10. A win rate of 0.45
    // is multiplied by ten first, so 4.5 gives 5.
    auto quantile = [](double value) { return std::clamp(int(std::ceil(value)), 1, 10); };
    // Cut to whole numbers: a level of "12.3" is answered as 12.
    int level = int(number("level")), moves = int(number("remaining_move"));
    if (question == "remaining_move_point")
      return Format(R"({"level_no":{0},"remaining_move":{1},"score":{2}})", level, moves, std::max(1, moves));
    if (question == "segmentation_point")
      return Format(R"({"level_no":{0},"quantile_remaining_move":{1},"quantile_win_rate":{2}})", level,
                    quantile(number("average_remaining_move")), quantile(10 * number("user_win_rate")));
    static constexpr int movesForSegment1 = 3;
    // Segment 1 gets 3 more moves, others 0. Any question that the tests above don't know ends
    // here, too.
    int segment = int(number("segment_no"));
    return Format(R"({"app_version":"{0}","platform":"{1}","level_no":{2},"segment_no":{3},"additive_move":{4},)"
                  R"("move_revision_no":1})",
                  about["app_version"], about["platform"], level, segment, segment == 1 ? movesForSegment1 : 0);
  }

  WebServer server{&Reply};
};
DESCRIBE(LocalSegmentationService, Status)
