// What is done to an object and all below it, or to all its children.
#pragma once
#include "engine/Animator.h"
#include "engine/Content.h"

void SetLayerRecursively(Ref<Object> object, Layer layer);
void DestroyChildren(Ref<Object> parent);
void DisableChildren(Ref<Object> parent);
// So many children of a row, made from the template where there are too few. Those that are left over are hidden.
std::vector<Ref<Object>> FillRow(Ref<Object> row, Template child, std::size_t count);

// Calls back after so many seconds of game time, at once if there are none. Doesn't if the object is hidden or gone by
// then.
Running RunDelayed(Component& on, float seconds, Function<void()> callback);

float GetCurrentClipLength(const Animator& animator, float ifNone = 1);  // seconds
Routine PlayClip(Ref<Animator> animator, std::string trigger);           // until its end; nothing without an animator
