/*
 * Runs a tool from the tap on its button to the end of its work. SetSelection checks whether one
 * may be chosen and either opens the shop or puts the level into the Booster state, where
 * unsuitable balls are switched off. OnUpdate then waits for a tap on a ball and hands it to Use,
 * which takes payment and starts Work. A tool is first selected, then used, never both once Use
 * has returned; it is given back if it did nothing, and EndWork returns the game to play.
 */
#include "level/tools/BoosterManager.h"

#include "analytics/LevelAnalytics.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Input.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/rewards/GiftText.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/balls/BallLook.h"
#include "level/balls/BallManager.h"
#include "level/core/GameInputManager.h"
#include "level/core/GameLooperManager.h"
#include "level/core/LevelInitializer.h"
#include "level/hud/TopBarAnimationManager.h"
#include "level/hud/TutorialManager.h"
#include "level/tools/BoosterShopPopup.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(BoosterManager, ToolBar, PauseCover, BannersParent, Banner, CheckData, selected, used, refused, SetSelection,
         StopAllBoosters, CanBeChosen, IsSelected, IsUsing, IsAnySelected, UpdateBoosters)

static bool IsMovingOn() {
  auto fields = LevelFieldsManager::Instance;
  return fields && fields->IsMovingOn();
}
static bool IsTaught(Boosters tool) {
  auto tutorials = TutorialManager::Instance;
  return tutorials && tutorials->ToolBeingTaught == tool;
}

void BoosterManager::OnEnabled() {
  PlayerPrefsActions::BoosterAmountsChanged.Add(this, &BoosterManager::UpdateBoosters);
  SceneSlots::HideBoosterBanners.Add(this, &BoosterManager::HideBanners);
  // Ends a choice or a running tool before the scene changes; the buttons are brought up to date
  // once the new one is there.
  SceneManagement::SceneLoading.Add(this, [this](SceneType) { EndAll(); });
  SceneManagement::SceneLoaded.Add(this, [this](SceneType) { UpdateBoosters(); });
}

// --- the buttons
Ref<Tool> BoosterManager::Find(Boosters kind) const {
  auto tools = object->GetAll<Tool>();
  auto found = std::ranges::find_if(tools, [kind](auto& tool) { return tool->Kind() == kind; });
  return found == tools.end() ? nullptr : *found;
}
std::vector<Ref<ToolButton>> BoosterManager::ToolButtons() const {
  return ToolBar ? ToolBar->GetAllInChildren<ToolButton>() : std::vector<Ref<ToolButton>>();
}
Ref<ToolButton> BoosterManager::ButtonOf(Boosters tool) const {
  auto buttons = ToolButtons();
  auto found = std::ranges::find_if(buttons, [tool](auto& button) { return button->Tool == tool; });
  return found == buttons.end() ? nullptr : *found;
}
// Compares the Boosters with the stocked gifts in both directions, by name, and throws at the
// first mismatch. Other methods rely on this, such as UpdateBoosters, which expects a Tool for the
// kind of every button.
void BoosterManager::CheckData() {
  for (auto& gift : stockedGifts)
    if (gift.IsTool() && !ValueOf<Boosters>(NameOf(gift.kind)))
      throw std::runtime_error(NameOf(gift.kind) + " isn't among the Boosters");
  for (auto& [name, value] : AllOf<Boosters>()) {
    if (Boosters(value) == Boosters::None) continue;
    // A name that is no GiftType at all becomes None here, so it ends in the same error as a gift
    // that isn't a booster.
    if (!IsBooster(ValueOf<GiftType>(name).value_or(GiftType::None)))
      throw std::runtime_error(name + " isn't among the stockedGifts");
    auto tool = Find(Boosters(value));
    if (!tool) throw std::runtime_error("there is no tool " + name);
    if (!tool->Animation) throw std::runtime_error(name + " has no Animation");
    if (ToolBar && !ButtonOf(Boosters(value))) throw std::runtime_error("there is no ToolButton for " + name);
  }
}

void BoosterManager::UpdateBoosters() {
  using enum ToolButton::Look;
  // While one tool is selected its button is Chosen and the others are Covered; with none selected
  // all are Ready.
  for (auto& button : ToolButtons())
    button->Show(Find(button->Tool)->Amount(), IsSelected(button->Tool) ? Chosen : selected ? Covered : Ready);
  if (PauseCover) PauseCover->SetActive(bool(selected));
}

// --- choosing a tool
void BoosterManager::SetSelection(Boosters kind, bool bypassCanAcceptInputCheck) {
  auto tool = Find(kind);
  if (IsSelected(kind)) {
    // A second tap on the chosen tool puts it back, except while a tutorial teaches it: then the
    // player can't leave that way.
    if (!IsTaught(kind)) StopAllBoosters();
  } else if (tool && CanBeChosen(bypassCanAcceptInputCheck)) {
    CheckAndSetSelection(tool);
  }
}

bool BoosterManager::CanBeChosen(bool bypassCanAcceptInputCheck) const {
  auto input = GameInputManager::Instance;
  // Either pointer being set blocks a new choice, so there is one tool at a time, from its
  // selection to the end of its work.
  if (!input || selected || used || GameStateManager::Instance->IsOver() || IsMovingOn()) return false;
  auto* coloured = BallManager::Instance->GetBallByMainType("Normal");
  // The bypass leaves out only the input check; the balls must be at rest and a Normal one present
  // in any case.
  return GameLooperManager::Instance->IsAtRest() && coloured && coloured->Count() > 0 &&
         (bypassCanAcceptInputCheck || input->CanAcceptInput());
}

void BoosterManager::CheckAndSetSelection(Ref<Tool> tool) {
  // A tool being taught can be chosen with none in stock, as Use won't charge for it.
  if (tool->Amount() <= 0 && !IsTaught(tool->Kind())) return OpenShop(tool->Kind());
  selected = tool;
  selectedAt = Time::Now();
  auto state = GameStateManager::Instance;
  state->SetGameState(GameState::Booster);
  // Removed before it is added, so that choosing again and again leaves one listener. From the
  // second choice on it already hears the change to Booster above, which it ignores.
  state->OnGameStateChange.Remove(this);
  state->OnGameStateChange.Add(this, &BoosterManager::OnGameStateChange);
  OpenUI();
}

void BoosterManager::OpenShop(Boosters tool) {
  auto& windows = *WindowManager::Instance;
  windows.boosterShop->Get<BoosterShopPopup>()->SetImagesAndTexts(tool, SpecialBallType::Blank);
  // The tool isn't selected on this path: after the shop it has to be chosen anew.
  GameStateManager::Instance->SetGameState(GameState::Pause);
  windows.OpenWindow(windows.boosterShop, WindowOpenOrders::NormalPriority);
}

void BoosterManager::OnGameStateChange(GameState state) {
  if (state == GameState::Booster) return;
  // Any way out of the Booster state, a pause for instance, drops a tool that is only selected. A
  // tool at work goes on unless the level is won or lost.
  if (selected) CloseUI();
  if (state != GameState::Win && state != GameState::Lose) return;
  // Must come before EndAll, which stops the work without a refund. If the tool has done nothing,
  // this returns it and clears used, so EndAll finds nothing to report.
  GiveBack();
  EndAll();
}

void BoosterManager::StopAllBoosters() {
  if (!selected) return;
  // Clears selected before the state changes, so OnGameStateChange doesn't close everything a
  // second time.
  CloseUI();
  GoOn();
}

void BoosterManager::GoOn() {
  auto state = GameStateManager::Instance;
  // Only Booster is turned into Play: a pause, a win or a loss that came in between stays.
  if (state && state->CurrentGameState == GameState::Booster) state->SetGameState(GameState::Play);
}

// --- how the level looks meanwhile
void BoosterManager::OpenUI() {
  auto balls = BallManager::Instance;
  for (auto& [index, ball] : balls->BallsByIndex) Refuse(ball);
  // Balls that appear while the tool is selected are tested too, or they would look usable when
  // they aren't.
  balls->OnBallAdded.Add(this, &BoosterManager::Refuse);
  if (auto scenes = SceneManagement::Instance) scenes->OpenBooster();
  if (auto banner = BannerOf(selected->Kind())) SceneManagement::SlideTopBar(banner, true);
  UpdateBoosters();
}

void BoosterManager::Refuse(Ref<BallBase> ball) {
  // Needs a selected tool, so CloseUI has to take this off the event when it clears the selection.
  if (!ball || selected->CanBeUsedOn(*ball)) return;
  ball->SetIsInteractable(false);
  refused.push_back(ball);
}

void BoosterManager::CloseUI() {
  selected = nullptr;
  if (auto balls = BallManager::Instance) balls->OnBallAdded.Remove(this);
  // The list is emptied before it is walked through, and balls that have gone since are skipped.
  for (auto& ball : std::exchange(refused, {}))
    if (ball) ball->SetIsInteractable(true);
  if (auto scenes = SceneManagement::Instance) scenes->CloseBooster();
  UpdateBoosters();
}

Ref<Object> BoosterManager::BannerOf(Boosters tool) {
  // Made when first needed and then kept for each tool; without a BannersParent the result is null
  // and OpenUI shows no banner.
  auto& banner = banners[tool];
  if (banner || !BannersParent) return banner;
  GiftType gift = ToGiftType(tool);
  auto text = GiftText::Of(gift);
  banner = Banner.Create({}, BannersParent);
  banner->Name = NameOf(tool);
  banner->Child("Icon")->Get<Picture>()->Sprite = ToIcon(gift);
  banner->Child("Title")->Get<Label>()->Key = text.Name;
  banner->Child("Text")->Get<Label>()->Key = text.Description;
  return banner;
}
void BoosterManager::HideBanners() {
  for (auto& [tool, banner] : banners)
    if (banner->IsActive()) SceneManagement::SlideTopBar(banner, false);
}

// --- choosing a ball. Whatever else lies there, obstacles too, doesn't keep the finger from it, nor does a small gap.
// Ground that is to be cleared can be chosen where no ball lies on it.
static Ref<BallBase> BallUnderPointer() {
  static constexpr float fingertip = 0.3f;
  Vector2 point = GameInputManager::Instance->ToField(Pointer::Position());
  Ref<BallBase> closest;
  std::pair<bool, float> least{true, std::numeric_limits<float>::max()};
  for (auto& collider : Physics::Circle(point, fingertip, {"Ball"})) {
    auto ball = BallOf(collider);
    if (!ball || ball->isDestroyed) continue;
    // Pairs compare their first part first, and false is less than true: a body 0.25 away beats an
    // area 0.05 away. Distance decides only between two of the same sort.
    std::pair way{collider->IsArea, Distance(ball->object->Position(), point)};
    if (way >= least) continue;
    least = way;
    closest = ball;
  }
  return closest;
}

void BoosterManager::OnUpdate() {
  static constexpr double pause = 0.25;  // seconds: a quick second tap on the tool isn't one on a ball
  if (!selected || Time::Now() < selectedAt + pause || IsMovingOn()) return;
  if (!Pointer::WasReleased() || Pointer::IsOverInterface()) return;
  auto ball = BallUnderPointer();
  if (!ball) return;
  if (!ball->IsHeldBy(BallHold::Tool)) return Use(ball);
  if (auto look = ball->object->GetInChildren<BallLook>()) look->Refuse();
}

// --- its work
void BoosterManager::Use(Ref<BallBase> ball) {
  // Has to be kept before CloseUI, which clears selected.
  used = selected;
  GameStateManager::Instance->SetIsToolAtWork(true);
  // The state stays at Booster, as GoOn isn't called here; EndWork does that when the tool is
  // done.
  CloseUI();
  // The same Tool object serves every time, so the mark of its last use must go before GiveBack or
  // Work read it.
  used->HasWorked = false;
  // Remembered for GiveBack, because the tutorial may have moved on by then and a free tool must
  // not be refunded.
  isPaid = !IsTaught(used->Kind());
  if (isPaid) used->Add(-1);
  if (auto fields = LevelFieldsManager::Instance) {
    fields->OnCurrentFieldChange.Remove(this);
    fields->OnCurrentFieldChange.Add(this, [this](int, int, int) { GiveBack(); });
  }
  Run(Work(ball));
}

// It had nothing to do, or comes too late: the ball that it was meant for has fallen to the next field, or the level is
// over.
void BoosterManager::GiveBack() {
  // Once the tool has worked it stays paid for. As EndWork clears used, a second call does nothing
  // and can't refund twice.
  if (!used || used->HasWorked) return;
  if (isPaid) used->Add(1);
  StopRoutines();
  EndWork();
}

Routine BoosterManager::Work(Ref<BallBase> ball) {
  Run(LetLambLick());
  co_await used->Use(ball);
  // The tool says itself whether it did anything; if not, it goes back into stock and no use is
  // reported.
  if (!used->HasWorked) co_return GiveBack();
  ReportUse(ToGiftType(used->Kind()));
  EndWork();
}

void BoosterManager::ReportUse(GiftType booster) {
  auto fields = LevelFieldsManager::Instance;
  auto level = LevelInitializer::Instance;
  LevelAnalytics::BoosterUsed.Raise(booster, fields ? fields->CurrentFieldIndex : 0,
                                    level && level->levelInfo ? level->levelInfo->RevisionNumber : 0);
}

Routine BoosterManager::LetLambLick() {
  co_await Seconds(SceneManagement::topBarSeconds);  // it has been out of sight
  TopBarAnimationManager::React(LambReaction::LickBooster);
}

void BoosterManager::EndWork() {
  // Cleared before GoOn, so that whoever hears of the change to Play finds no tool at work.
  used = nullptr;
  if (auto state = GameStateManager::Instance) state->SetIsToolAtWork(false);
  GoOn();
}

void BoosterManager::EndAll() {
  StopAllBoosters();
  if (!used) return;
  StopRoutines();
  // Work has just been stopped and can't report any more. A tool that had its effect but was still
  // finishing when the level was won is therefore counted here.
  if (used->HasWorked) ReportUse(ToGiftType(used->Kind()));
  EndWork();
}
