// The piggy bank in the window of a won level: it comes, takes a coin of each new star, and leaves. What the bank holds
// is stored already.
#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"
#include "engine/Interface.h"
#include "engine/Text.h"
#include "engine/Tween.h"
#include "level/endings/GameWinPopup.h"
#include "level/endings/StarBank.h"
#include "liveops/piggy/Piggy.h"
#include "liveops/piggy/PiggyBankManager.h"

// PiggyStarCollector starts CollectStars, which brings the piggy in and sends off the coins star
// by star. The Running it returns ends before the piggy has left, since Leave goes on by itself.
// Nothing here adds coins to the bank; the texts and sounds follow from what it held before the
// win.
class PiggyInWin : public Component, public IStarBank {
 public:
  bool PiggyWillOpen() const override { return PiggyBankManager::Instance->PiggyWillShow(); }
  Running PiggyStarCollector(std::vector<Ref<Object>> stars) override;
  Routine TestCoins(std::vector<Ref<Object>> stars, bool isFull);

  Ref<Piggy> piggy;
  Ref<Frame> sum;                                                // makes room for it
  Ref<Object> piggyCoinText, piggyFullText, piggyFirstTimeText;  // one at a time
  Ref<Label> coins;
  Template bounce;  // of a coin that finds no room

 private:
  void OnEnabled() override {
    ShowOnly({});
    piggy->object->SetActive(false);
    sum->Offset.x = 0;
  }
  Routine CollectStars(std::vector<Ref<Object>> stars, int newStars);
  Routine Leave(Running flight);  // after the last coins
  Running FlyCoins(Ref<Object> star, int amount, bool isFull);
  void MoveSum(float x);
  void Come();
  void ShowOnly(Ref<Object> text);
  Tween moving;
};
DESCRIBE(PiggyInWin, piggy, sum, piggyCoinText, piggyFullText, piggyFirstTimeText, coins, bounce)

static constexpr float besideIt = -200;
static constexpr float forEach = 0.35f;  // seconds that a star holds up the buttons; the coming does, too

void PiggyInWin::ShowOnly(Ref<Object> text) {
  // An empty Ref matches none of the three, so ShowOnly({}) hides them all.
  for (auto& one : {piggyCoinText, piggyFullText, piggyFirstTimeText}) one->SetActive(one == text);
}
void PiggyInWin::MoveSum(float x) {
  // The sum starts from where it stands now, so a move that is cut short goes on without a jump.
  moving.Stop();
  moving =
      Tween::Value(object, sum->Offset.x, x, 0.25f, [this](float now) { sum->Offset.x = now; }).Ease(Ease::OutQuad);
}
void PiggyInWin::Come() {
  MoveSum(besideIt);
  piggy->object->SetActive(true);
  piggy->BuildPiggy(PiggyBankManager::Instance->CurrentLevel());
  piggy->Play("Come");
  Piggy::PlayComeSound();
}

Running PiggyInWin::PiggyStarCollector(std::vector<Ref<Object>> stars) {
  // The smaller number keeps CollectStars within the vector it indexes. With no new star an empty
  // Running is returned and the piggy doesn't come.
  int newStars = std::min(PiggyBankManager::Instance->StarsOfWin(), int(stars.size()));
  return newStars > 0 ? Run(CollectStars(std::move(stars), newStars)) : Running();
}

Routine PiggyInWin::CollectStars(std::vector<Ref<Object>> stars, int newStars) {
  auto& bank = *PiggyBankManager::Instance;
  int room = bank.CurrentBank().HardReward, forStar = bank.StarMultiplier();
  // The stored progress includes this win already, so its part is taken off again to find out
  // which stars still meet room. With room for 100, a progress of 100 of which 40 are new, and 20
  // for a star, held is 60, 80 and 100 at three stars: the third one's coins bounce.
  int held = bank.CurrentProgress() - bank.IncreasedProgressAmount();
  Come();
  if (!bank.IsTutorialShown()) ShowOnly(piggyFirstTimeText);
  // This comes after the first-time text and replaces it if the bank was full before the win.
  if (held >= room) {
    ShowOnly(piggyFullText);
    bank.IncreasePiggyFullCounter();
  }
  co_await Seconds(forEach);
  Running last;
  for (int star = 0; star < newStars; ++star, held += forStar) {
    // Room is judged once for a star, before its coins are added: one that starts at 90 of 100
    // still counts as fitting.
    last = FlyCoins(stars[std::size_t(star)], forStar, held >= room);
    co_await Seconds(forEach);
  }
  // Leave isn't awaited, so three stars hold up the caller for 4 * 0.35 = 1.4 seconds, however
  // long the last coins fly.
  Run(Leave(last));  // the buttons come meanwhile
}

Routine PiggyInWin::TestCoins(std::vector<Ref<Object>> stars, bool isFull) {
  Come();
  Running last;
  for (auto& star : stars) {
    co_await Seconds(forEach);
    last = FlyCoins(star, PiggyBankManager::Instance->StarMultiplier(), isFull);
  }
  co_await Run(Leave(last));
}
// This method of the manager is defined here because PiggyInWin is known in this file alone.
void PiggyBankManager::TestGameWinInOuts(bool isBounce) {
  auto window = WindowManager::Instance->activeWindow;
  auto popup = window ? window->GetInChildren<GameWinPopup>() : nullptr;
  if (!popup) throw std::runtime_error("no window of a won level is open");
  auto piggy = popup->object->GetInChildren<PiggyInWin>();
  piggy->Run(piggy->TestCoins(popup->Star, isBounce));
}

Routine PiggyInWin::Leave(Running flight) {
  co_await flight;
  co_await Seconds(0.5f);
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::PiggyLeave);
  ShowOnly({});
  MoveSum(0);
  // Play gives the clip's length, and the piggy must stay active until it has passed, or its
  // leaving would be cut off.
  co_await Seconds(piggy->Play("Leave"));
  piggy->object->SetActive(false);
}

Running PiggyInWin::FlyCoins(Ref<Object> star, int amount, bool isFull) {
  using enum GameAudioNames;
  auto& flights = *InOutManager::Instance;
  auto flight = flights.CreateInOut(amount, flights.PlaceOf(star), flights.PlaceOf(piggy->inoutTarget),
                                    flights.piggyGameWin, Sprite("icon_coin"));
  flight->HasSound = false;  // it depends on whether there is room
  if (isFull) flight->EndParticle = bounce;
  flight->ForEachParticleStartActions.Add(this, [] { AudioManager::Instance->PlaySoundOneShot(PiggyGameWinCoinMove); });
  // This runs for each coin that lands, but the text shows the amount of the whole star, not a
  // running sum.
  flight->ForEachParticleStopActions.Add(this, [this, amount, isFull] {
    AudioManager::Instance->PlaySoundOneShot(isFull ? PiggyGameWinCoinHitOnFull : PiggyGameWinCoinHit);
    piggy->Play("TakeStar");
    coins->Text = Format("+{0}", amount);
    ShowOnly(isFull ? piggyFullText : piggyCoinText);
  });
  return flight->Play();
}
