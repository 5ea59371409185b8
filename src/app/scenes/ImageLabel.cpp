/*
 * Switches a label, a picture and an optional glow on and off together, looking up the first two
 * below the object if they aren't set.
 */
#include "app/scenes/ImageLabel.h"

DESCRIBE(ImageLabel, label, image, glow, timeLimitedAddon, Show)

void ImageLabel::OnAwake() {
  if (!label) label = object->GetInChildren<Label>();
  if (!image) image = object->GetInChildren<Picture>();
}

void ImageLabel::Show() {
  for (Ref<Drawn> part : {Ref<Drawn>(label), Ref<Drawn>(image)}) {
    // The part and its object can each be switched off, and either would hide it.
    part->SetEnabled(true);
    part->object->SetActive(true);
  }
  if (glow) glow->SetActive(true);
}
void ImageLabel::Hide() {
  for (auto& part : {label->object, image->object, glow})
    if (part) part->SetActive(false);
}
