// Buttons that lead out of the game: to its pages on the web and in the store.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/AppVariables.h"
#include "app/popups/SettingsPopup.h"
#include "app/popups/SupportSlots.h"
#include "app/popups/WindowManager.h"
#include "engine/Content.h"
#include "engine/Input.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "platform/web/Browser.h"

// The addresses that the buttons below open, read from the "webPages" part of settings.json.
struct WebPages {
  std::string Support, Privacy, Terms;
  std::string Facebook, Instagram, Twitter;  // the game's own pages there
};
DESCRIBE(WebPages, Support, Privacy, Terms, Facebook, Instagram, Twitter)
static const Table<WebPages> pages{"settings.json", "webPages"};

// Takes a pointer to the member rather than the address itself: the connections are made at static
// initialisation, and the table is read only when the button is pressed.
static Connection Opens(Buttons button, std::string WebPages::*page) {
  return Pressed(button).Always([page](Ref<Object>) { Browser::Instance->Open((*pages).*page); });
}
static auto privacy = Opens(Buttons::Button_Privacy, &WebPages::Privacy);
static auto terms = Opens(Buttons::Button_Terms, &WebPages::Terms);
static auto facebook = Opens(Buttons::Button_SocialMedia_Facebook, &WebPages::Facebook);
static auto instagram = Opens(Buttons::Button_SocialMedia_Instagram, &WebPages::Instagram);
static auto twitter = Opens(Buttons::Button_SocialMedia_Twitter, &WebPages::Twitter);

static auto support = Pressed(Buttons::Button_Support).Always([](Ref<Object>) {
  // The choice between web page and report is a setting on the map's settings popup, wherever the
  // pressed button may be.
  bool isOnWeb = WindowManager::Instance->mapSettings->Get<SettingsPopup>()->zendeskSupport;
  if (isOnWeb) Browser::Instance->Open(pages->Support);
  else SupportSlots::CreateReport.Raise();
});

// --- the stars of the question for a rating
static Routine Rate(Ref<Object> star) {
  auto stars = star->Parent()->Children();
  // Whichever star is tapped, the first one is lit, so it tells whether an answer was given. A
  // second tap during the wait below therefore ends here.
  if (stars[0]->Child("Lit")->IsActive()) co_return;  // the answer is given
  // Index counts from 0: a tap on the third star has index 2 and lights stars 0, 1 and 2.
  for (int i = 0; i <= star->Index(); ++i) stars[i]->Child("Lit")->SetActive(true);
  co_await Seconds(0.3f);
  // Only the last star stores the answer and leads to the store page; fewer stars just close the
  // popup. The answer is stored even if there is no page to open.
  if (star == stars.back()) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::rateUs, 1);
    if (auto page = AppVariables::MarketUri(); !page.empty()) Browser::Instance->Open(page);
  }
  ButtonListenerManager::CloseMenu(star);
}
static auto rate =
    Pressed(Buttons::Button_RateUsStar).Always([](Ref<Object> star) { WindowManager::Instance->Run(Rate(star)); });

static auto quitGame = Pressed(Buttons::Button_Quit_App).Always([](Ref<Object>) { Screen::Close(); });

// --- the settings over the map
static auto mapSettings = Pressed(Buttons::Button_Map_Settings).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  // The same button opens and closes the settings.
  if (windows.mapSettings->IsActiveInTree()) windows.CloseWindow(windows.mapSettings);
  else windows.OpenWindow(windows.mapSettings, WindowOpenOrders::NormalPriority);
});
