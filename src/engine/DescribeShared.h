// Lets DESCRIBE name members that several hold together. Such a one is a list of what it points to, or an empty one;
// a path leads on without the number: "LevelInitializer.levelInfo.MoveLimit".
#pragma once
#include <memory>

#include "engine/Describe.h"

template <class T> struct TypeOf<std::shared_ptr<T>> {
  static TypeData::Items Items(void* pointer, std::ptrdiff_t newCount) {
    if (newCount >= 0) throw std::runtime_error("what is shared can't be replaced");
    auto& shared = *static_cast<std::shared_ptr<T>*>(pointer);
    return {shared.get(), std::size_t(shared ? 1 : 0)};
  }
  static constexpr TypeData type{.text = "shared",
                                 .kind = TypeData::List,
                                 .size = sizeof(std::shared_ptr<T>),
                                 .element = &TypeOf<T>::Get,
                                 .items = &Items};
  static const TypeData& Get() { return type; }
};
