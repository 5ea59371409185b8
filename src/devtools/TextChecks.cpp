// Two checks of the texts that are there now, whatever scenes are open. The log tells what they find.
#include "engine/Scenes.h"
#include "engine/Text.h"
#include "foundation/text/Localization.h"

static std::string GetObjectPath(const Object& object) {
  auto above = object.Parent();
  return above ? GetObjectPath(*above) + '/' + object.Name : object.Name;
}
template <class List> static void Tell(const char* what, const List& found) {
  std::string paths;
  for (auto& component : found) paths += '\n' + GetObjectPath(*component->object);
  Log::Info("{0}: {1}{2}", what, found.size(), paths);
}

class FindAutoSizeTexts {  // those that take as much room as there is, by whether they are translated
 public:
  static void FindAutoSize() {
    std::vector<Ref<Label>> textsWithL10n, textsWithoutL10n;
    for (auto& label : Scenes::FindAll<Label>()) {
      if (!label->IsLive() || !label->AutoSize) continue;
      bool isTranslated = label->Key || label->Get<Localization>();
      (isTranslated ? textsWithL10n : textsWithoutL10n).push_back(label);
    }
    Tell("Texts that fit their room, translated", textsWithL10n);
    Tell("Texts that fit their room, not translated", textsWithoutL10n);
  }
};
DESCRIBE(FindAutoSizeTexts, FindAutoSize)

class InvalidLocalizationFinder {  // hidden ones, too
 public:
  static void FindInvalidLocalizations() {
    auto texts = Scenes::FindAll<Localization>();
    std::erase_if(texts,
                  [](auto& text) { return !text->localizedTextKey || Texts::Has(text->localizedTextKey.ToText()); });
    Tell("Texts whose keys don't exist", texts);
  }
};
DESCRIBE(InvalidLocalizationFinder, FindInvalidLocalizations)
