// The testers' panel: a button at the left edge opens it, the access code its tabs. What its tools change is stored at
// once. `content/devtools/panel/` has its look: a tab is a template there, whose buttons call operations of the
// components on it, or of this one.
#pragma once
#include "engine/View.h"

class TestManager : public LastingSingleton<TestManager> {
 public:
  static void Make();  // unless it is there

  // --- getting in and out
  Ref<Object> panel;
  Ref<Object> sectionsButton;  // all that the code opens
  Ref<Object> lockPassword;    // what asks for it
  Ref<TextField> input;
  Ref<Label> lockStatusText;
  bool passwordActive = false;  // open in this run
  void Show();
  void ClosePopup();  // the button at the edge stays
  void ActiveTest();  // is it the code?
  void CloseTests();  // leaves test mode

  // --- tabs
  std::vector<Ref<Object>> genericObject, sectionObject;  // the tabs, and what each shows
  Color activeColor{246 / 255.0f, 159 / 255.0f, 222 / 255.0f, 1};
  void Generics(Ref<Object> tab);

 private:
  void OnStart() override;
  void ActiveTestButtons();
};
