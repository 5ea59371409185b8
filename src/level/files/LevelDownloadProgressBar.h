// Shows how far the content of the coming levels has come, on the window that waits for it.
#pragma once
#include "engine/View.h"
#include "level/files/LevelDataStore.h"

class LevelDownloadProgressBar : public Component {
 public:
  bool DisplayFailPopup = false;  // when the player asked for the download
  void Hide();

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void ShowProgress(float progress);
  void ShowState(ProgressState state);
  void EndDownload(RequestResult result);

  Ref<Picture> fill;
  Ref<Label> textField;
  std::string loadingImageTag = "LoadingImage";  // what gives way to it
  TextKey textKeyChecking, textKeyStarting, textKeyUpdating, textKeyPreparing;
  std::string textBefore;
};
