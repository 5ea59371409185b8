// Shows the end of the log on the label beside it, the latest line first.
#include "engine/Inspect.h"
#include "engine/View.h"

class LogLines : public Component {
  void OnUpdate() override {
    if (std::exchange(seen, CountLogLines()) == seen) return;
    constexpr std::size_t widest = 300;
    auto& lines = LatestLogLines();
    std::string text;
    for (std::size_t i = 0; i < std::min(std::size_t(most), lines.size()); ++i)
      text += lines[lines.size() - 1 - i].substr(0, widest) + '\n';
    Get<Label>()->Text = std::move(text);
  }
  int seen = -1;

 public:
  int most = 40;
};
DESCRIBE(LogLines, most)
