// Tells all services what each ad has earned, keeps count of the videos among them, and looks whether the player has
// brought the first dollar whenever the game is left or comes back.
#pragma once
#include "engine/Component.h"
#include "engine/Storage.h"

struct AdRevenue;

class RevenueReports : public LastingSingleton<RevenueReports> {
 public:
  static inline const Stored<int> CompletedRewardedVideo{"CompletedRewardedVideo"};  // those that have earned something
  static int KindsOfVideos();                                                        // among them, by their placements

 private:
  void OnAwake() override;
  void OnPause(bool isPaused) override;
  void OnQuit() override;
  static void Report(const AdRevenue& revenue);
  static void ReportVideo(const AdRevenue& revenue);
};
