// The form in which players tell of a problem. A picture of the game goes with it. What is written stays until it has
// been sent, also while the form is closed.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Task.h"
#include "engine/View.h"

class UserReportController : public PopupEnums {
 public:
  void CreateReport();  // takes the picture and opens the form
  void CheckMailAndSetSubmitButton();
  static bool CheckMailAddress(std::string_view email);  // one address and nothing else
  Task<> Submit();

 private:
  void OnShown() override { Refresh(); }
  void Refresh();

  Ref<Object> form, thanks;
  Ref<Snapshot> picture;
  Ref<TextField> textInput, emailInput;
  Ref<Object> emailEmptyImage;  // while the address is missing or wrong
  Ref<Label> progress;          // that it is being sent, or couldn't be
  Ref<Button> submitButton;
  Ref<Object> UnusableLook;  // over the button

  enum class State { Writing, Sending, Failed, Sent } state = State::Writing;
};
