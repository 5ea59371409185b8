#include "app/flyins/GiftStock.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"
#include "engine/Interface.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/rewards/GiftTypeExtensions.h"

static constexpr float barOpening = 0.3f;  // seconds until the bar for boosters is there

// --- from where to where
static Ref<Object> PlaceOf(GiftType kind, const Giving& how) {
  auto* own = how.places.Find(kind);
  auto place = own && *own ? *own : how.from;
  // Of a window that has closed it is known where it was; a map that the player has left is nowhere.
  bool isSomewhere = place && (place->IsActiveInTree() || place->GetInParents<Canvas>());
  return isSomewhere ? place : Ref<Object>();
}

static Ref<Object> CounterOf(GiftType kind) {
  if (kind == GiftType::FreePlay) return {};  // has none
  auto counter = InOutManager::GetInOutEndTransform(kind);
  bool comesWithBar = InOutManager::BarOpeningControl(kind);
  return counter && (comesWithBar || counter->IsActiveInTree()) ? counter : Ref<Object>();
}

static bool CanFly(GiftType kind, const Giving& how) {
  auto flights = InOutManager::Instance;
  return flights && flights->IsLive() && PlaceOf(kind, how) && CounterOf(kind);
}

// --- one gift
static std::shared_ptr<InOutPrefs> FlightOf(GiftAmount gift, const Giving& how) {
  auto& flights = *InOutManager::Instance;
  auto flight = flights.CreateInOut(gift.amount, flights.PlaceOf(PlaceOf(gift.type, how)),
                                    flights.PlaceOf(CounterOf(gift.type)), flights.*how.rule, ToIcon(gift.type));
  flights.SetupGiftsForInOut(*flight, gift.type, gift.amount);
  if (how.leaving) how.leaving(gift.type, *flight);
  return flight;
}

// Struck off and stored in the same frame, whatever becomes of the flight.
static Running SetOff(const std::vector<std::string>& whats, GiftAmount gift, const Giving& how) {
  std::shared_ptr<InOutPrefs> flight;
  try {
    if (CanFly(gift.type, how)) flight = FlightOf(gift, how);
  } catch (const std::exception& error) {
    Log::Error("Goods: {0} can't fly: {1}", gift.type, error.what());
  }
  OwedBook book;
  for (auto& what : whats)
    for (auto& part : book.Left({what}))
      if (part.type == gift.type) Goods::Leaving.Raise(what, part);
  book.Strike(whats, gift.type);
  book.Store();
  if (flight) return flight->Play();
  GiftStock::Add(gift);
  PlayerPrefsActions::BoosterAmountsChanged.Raise();
  return {};
}

// --- all of them
static bool OpenBar(const std::vector<GiftAmount>& gifts) {
  auto& flights = *InOutManager::Instance;
  std::vector<GiftType> kinds;
  for (auto& gift : gifts)
    if (InOutManager::BarOpeningControl(gift.type)) kinds.push_back(gift.type);
  if (kinds.empty()) return false;
  for (auto& slot : flights.BarInOutObjectsActive) kinds.push_back(slot.BarObjectType);  // others may fly there now
  return flights.OpenBottomBar(kinds);
}

struct GivingGoods {  // until it ends, whoever waits for flights waits for the pauses between them, too
  GivingGoods() { InOutManager::IncreaseInOutCheck(); }
  ~GivingGoods() { InOutManager::DecreaseInOutCheck(); }
  GivingGoods(const GivingGoods&) = delete;
};

static Routine LetFly(std::vector<std::string> whats, std::shared_ptr<Giving> how) {
  GivingGoods untilAllHaveLanded;
  bool isBarOpen = OpenBar(OwedBook().Left(whats));
  if (isBarOpen) co_await Seconds(barOpening);

  std::vector<Running> flights;
  for (auto left = OwedBook().Left(whats); !left.empty(); left = OwedBook().Left(whats)) {
    if (how->coinsFirst) InOutManager::SetInOutPriority(left, GiftType::Coin);
    auto next = left.front();
    flights.push_back(SetOff(whats, next, *how));
    if (how->coinsFirst && next.type == GiftType::Coin) co_await flights.back();
    if (left.size() > 1 && how->pause > 0) co_await Seconds(how->pause);
  }
  for (auto& flight : flights) co_await flight;
  if (isBarOpen) InOutManager::Instance->RequestCloseBottomBar();
}

static Running GiveAll(std::vector<std::string> whats, Giving how) {
  for (auto& gift : OwedBook().Left(whats))
    if (!CanFly(gift.type, how)) SetOff(whats, gift, how);
  if (OwedBook().Left(whats).empty()) return {};
  return InOutManager::Instance->Run(LetFly(std::move(whats), std::make_shared<Giving>(std::move(how))));
}

Running Goods::Give(const std::string& what, Giving how) { return GiveAll({what}, std::move(how)); }

// What comes to be owed meanwhile is for whoever owes it, such as a window that opens over the map.
Running Goods::GiveRest(Giving how) {
  std::vector<std::string> rest;
  for (auto& debt : OwedBook().Debts)
    if (!debt.IsUntilSettled) rest.push_back(debt.For);
  return GiveAll(std::move(rest), std::move(how));
}
