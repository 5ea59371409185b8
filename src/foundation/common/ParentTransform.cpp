/*
 * Hides all children before showing the chosen one, which would otherwise be hidden with them.
 */
#include "foundation/common/ParentTransform.h"

#include "foundation/common/Objects.h"

DESCRIBE(ParentTransform, EnableSingleChild)

void ParentTransform::EnableSingleChild(Ref<Object> child) {
  DisableChildren(object);
  child->SetActive(true);
}
