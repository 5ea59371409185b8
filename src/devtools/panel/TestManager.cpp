#include "devtools/panel/TestManager.h"

#include "app/scenes/CanvasManager.h"
#include "devtools/panel/TestAccess.h"
#include "engine/Scenes.h"
#include "foundation/prefs/StaticPlayerPref.h"

DESCRIBE(TestManager, panel, sectionsButton, lockPassword, input, lockStatusText, passwordActive, genericObject,
         sectionObject, activeColor, Show, ClosePopup, ActiveTest, CloseTests, Generics)

void TestManager::Make() {
  if (Instance) return;
  auto made = Template("devtools/panel/Panel").Create({}, Scenes::Lasting());
  made->Get<Canvas>()->Camera = CanvasManager::Instance->UICamera;
}

void TestManager::OnStart() {
  Generics(genericObject[0]);
  if (TestAccess::Instance->IsOpen()) ActiveTestButtons();
}

void TestManager::Show() {
  panel->SetActive(true);
  sectionsButton->SetActive(passwordActive);
  lockPassword->SetActive(!passwordActive);
}
void TestManager::ClosePopup() { panel->SetActive(false); }

void TestManager::ActiveTest() {
  bool isRight = TestAccess::Instance->Matches(input->Text);
  input->Set("");
  if (isRight) return ActiveTestButtons();
  lockStatusText->Text = " WRONG PASSWORD! \nPlease try again..";
}
void TestManager::ActiveTestButtons() {
  TestAccess::Instance->Remember();
  StaticPlayerPref::SetIsTestUser(true);
  passwordActive = true;
  if (panel->IsActive()) Show();
}

void TestManager::CloseTests() {
  TestAccess::Instance->Forget();
  StaticPlayerPref::SetIsTestUser(false);
  object->Destroy();
}

void TestManager::Generics(Ref<Object> tab) {
  for (std::size_t i = 0; i < genericObject.size(); ++i) {
    bool isChosen = genericObject[i] == tab;
    genericObject[i]->Get<Picture>()->Color = isChosen ? activeColor : Color();
    sectionObject[i]->SetActive(isChosen);
  }
}
