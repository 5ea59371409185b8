#include "app/scenes/ImageLabel.h"

DESCRIBE(ImageLabel, label, image, timeLimitedAddon, Show)

void ImageLabel::OnAwake() {
  if (!label) label = object->GetInChildren<Label>();
  if (!image) image = object->GetInChildren<Picture>();
}

void ImageLabel::Show() {
  for (Ref<Drawn> part : {Ref<Drawn>(label), Ref<Drawn>(image)}) {
    part->SetEnabled(true);
    part->object->SetActive(true);
  }
}
