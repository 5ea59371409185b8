/*
 * Passes the designer's values on to the object: the turn as its rotation, the size as its local
 * scale.
 */
#include "level/core/EditableBehaviour.h"

DESCRIBE(EditableBehaviour, ScaleX, ScaleY, Rotation)

void EditableBehaviour::ApplyEdit() {
  ApplyRotation();
  ApplyScale();
}
void EditableBehaviour::ApplyRotation() { object->SetRotation(Rotation); }
void EditableBehaviour::ApplyScale() { object->SetLocalScale({ScaleX, ScaleY}); }
