/*
 * Checks the way from a key to the words on the screen: choosing a language, looking up the
 * translation, picking singular or plural, filling in values, and fitting or animating the label.
 * The tests on labels put their own translation into the English table under one key and load a
 * label that refers to it, so they don't depend on the real texts. Others read the tables that
 * come with the game, through LoadLocalization or a known key.
 */
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/text/Language.h"
#include "foundation/text/AnimatedText.h"
#include "foundation/text/ConfirmationLocalizationData.h"
#include "foundation/text/Currency.h"
#include "foundation/text/DeviceLanguage.h"
#include "foundation/text/Localization.h"
#include "foundation/text/LocalizationClass.h"
#include "foundation/text/SingularOrPlural.h"
#include "foundation/text/TextFit.h"
#include "foundation/text/TextSlave.h"
#include "foundation/text/TimeLimitedAddon.h"

TEST(DeviceLanguage, ChoosesTheTexts) {
  TestWorld world;
  // Has to be set before the load, which asks for this name when it is given none.
  DeviceLanguage::Instance->Name = "German";
  LoadLocalization();
  EXPECT_EQ(Texts::Get("play"), "SPIELEN");
  EXPECT_EQ(world.Log(), "");
  LoadLocalization("Portuguese");
  EXPECT_EQ(Texts::Get("play"), "PLAY");
  EXPECT_NE(world.News().find("Localization (Portuguese) file not found; loading English"), std::string::npos);
  // The name is shortened to Chinese before a file is looked for, so both ways of writing it lead
  // to the same one.
  LoadLocalization("ChineseTraditional");
  EXPECT_NE(world.News().find("Localization (Chinese) file"), std::string::npos);
}

TEST(LocalizationClass, HoldsAllLanguages) {
  TestWorld world;
  LocalizationClass before, after;
  for (auto* table : {&before, &after}) {
    // The first line names the columns, and the lines after it are read by that order. Keys are
    // trimmed, and a line may be shorter than the header: a missing translation falls back to
    // English.
    table->AddLine({"english", "ChineseSimplified"});
    table->AddLine({" pop ", "Pop", "砰"});
    table->AddLine({"sow", "Sow"});
  }
  EXPECT_EQ(before.Localize("pop"), "Pop");
  EXPECT_EQ(before.Localize("pop", "ChineseTraditional"), "砰");
  EXPECT_EQ(before.Localize("sow", "Chinese"), "Sow");
  EXPECT_EQ(before.Localize("mow"), "TEXT_NOT_FOUND (mow)");
  // The first line is taken as the header, so a language that isn't known is refused there.
  EXPECT_THROW(LocalizationClass().AddLine({"Farmish"}), std::invalid_argument);

  EXPECT_EQ(before, after);
  after.AddLine({"pop", "Plop"});
  after.AddLine({"mow", "Mow"});
  auto changes = before.Compare(after);
  EXPECT_EQ(changes.ModifiedKeys, std::vector<std::string>{"pop"});
  EXPECT_EQ(changes.AddedKeys, std::vector<std::string>{"mow"});
  EXPECT_EQ(after.Compare(before).RemovedKeys, std::vector<std::string>{"mow"});
  // Combine takes over changed and new lines alike, which makes the two tables equal again.
  before.Combine(after);
  EXPECT_EQ(before, after);
}

TEST(SingularOrPlural, SplitsAtTheOnlySeparator) {
  // Splits just at a single slash with words on both sides, and trims the halves. Otherwise the
  // text is returned whole, spaces included, as "hr/ " shows.
  const struct {
    const char *text, *one, *two;
  } cases[] = {{" hr / hrs ", "hr", "hrs"}, {"1/2/3", "1/2/3", "1/2/3"}, {"hr/ ", "hr/ ", "hr/ "}, {"hr", "hr", "hr"}};
  for (auto& c : cases) {
    EXPECT_EQ(SingularOrPlural(c.text).TryApply(1, c.text), c.one);
    EXPECT_EQ(SingularOrPlural(c.text).TryApply(2, c.text), c.two);
  }
  // Amounts that come from a calculation may miss 1 by a trifle and still count as one.
  EXPECT_EQ(SingularOrPlural("a/b").Choose(1.0000001), "a");
  EXPECT_EQ(SingularOrPlural("a/b").Choose(1.5), "b");
}

struct LocalizationOnLabel : testing::Test {
  TestWorld world;
  Ref<Localization> text;

  // Each call loads a new label, so the amounts given to the last one are gone. Extra members
  // follow directly after the key in the JSON and have to bring their own comma.
  void Show(std::string translation, std::string members = "") {
    Language::Instance->english["tested"] = translation;
    text = world.Load<Localization>(Format(
        R"({ "Label": { "Width": 300, "RoomHeight": 100 }, "Localization": { "localizedTextKey": "tested"{0} } })",
        members));
  }
  std::string Shown() { return text->Get<Label>()->Text; }
};

TEST_F(LocalizationOnLabel, CountsThings) {
  Show("{0} Life/{0} Lives");
  text->UpdateText(1);
  EXPECT_EQ(Shown(), "1 Life");
  text->UpdateText(3);
  EXPECT_EQ(Shown(), "3 Lives");
  text->UpdateText();
  EXPECT_EQ(Shown(), "3 Lives") << "the amount is remembered";
  Language::Instance->english["tested"] = "{0} Herz/{0} Herzen";
  // Only the amount is remembered, not the finished text: the translation is looked up again and
  // its plural chosen for the 3.
  text->UpdateText();
  EXPECT_EQ(Shown(), "3 Herzen") << "in the language of now";
}

TEST_F(LocalizationOnLabel, FillsItsPlaces) {
  Show("{0} is number {1}");
  text->UpdateText("Ann", 2);
  EXPECT_EQ(Shown(), "Ann is number 2");
  // Switching the object off and on writes the text anew, with the values of the last update.
  text->object->SetActive(false);
  text->object->SetActive(true);
  EXPECT_EQ(Shown(), "Ann is number 2");
  // Skips the values for the next activation, so the bare translation appears with its places
  // open.
  text->ByPassUpdateOnce();
  text->object->SetActive(false);
  text->object->SetActive(true);
  EXPECT_EQ(Shown(), "{0} is number {1}");
  Show("Level {0}", R"(, "formatKey": true, "format": "5")");
  EXPECT_EQ(Shown(), "Level 5");
}

TEST_F(LocalizationOnLabel, KeepsTheSizeThatFitted) {
  Show("a rather long text");
  auto label = text->Get<Label>();
  float fitted = label->Size;
  EXPECT_LT(fitted, label->MaxSize);
  // The size was fitted once, to the long text. A shorter one has room to grow but mustn't, or
  // labels would jump in size whenever their words change.
  label->Text = "a";
  world.Frames(2);
  EXPECT_EQ(label->Size, fitted);
  SetTextAndResizeOnce(*label, "ab");
  EXPECT_EQ(label->Size, fitted) << "its AutoSize is off";
  text->UpdateText("");
  EXPECT_EQ(label->Size, fitted);
}

TEST(AutoSizeTextOnce, LeavesRoomForLongerTexts) {
  TestWorld world;
  auto sizeOf = [&](const char* text, int length) {
    auto label = world.Load<Label>(Format(
        R"({ "Label": { "Text": "{0}", "Width": 200, "RoomHeight": 200 }, "AutoSizeTextOnce": { "targetMinLength": {1} } })",
        text, length));
    world.Frames(2);
    EXPECT_EQ(label->Text, text);
    return label->Size;
  };
  // For measuring, "42" is filled up to 5 letters with wide ones, as if it were "42WWW"; the label
  // itself keeps its text. One that has 5 letters already is measured as it is.
  EXPECT_EQ(sizeOf("42", 5), sizeOf("42WWW", 0));
  EXPECT_LT(sizeOf("42", 5), sizeOf("42", 0));
  EXPECT_EQ(sizeOf("äöüäö", 5), sizeOf("äöüäö", 0));
}

TEST(TextSlave, FollowsItsMaster) {
  TestWorld world;
  auto slave = world.Load(R"({ "Label": {}, "TextSlave": { "master": "Master" },
                               "children": [{ "name": "Master", "Label": { "Text": "5" } }] })");
  // The text is taken over during a frame, so one has to pass before the label shows the 5.
  world.Frames();
  EXPECT_EQ(slave->Get<Label>()->Text, "5");
}

TEST(AnimatedTextProvider, ShowsOneMessageAtATime) {
  TestWorld world;
  auto provider = Template("foundation/text/Messages").Create<AnimatedTextProvider>({1, -2});
  auto text = provider->object->Child("Text");
  auto opacity = [&] { return text->Get<Group>()->Alpha; };
  world.Play(0.8f);
  EXPECT_EQ(opacity(), 0) << "no empty plate at the start";
  provider->Display("Lives are full");
  world.Play(0.8f);
  EXPECT_EQ(text->Get<AnimatedText>()->Text(), "Lives are full");
  EXPECT_GT(text->Position().y, -1.9f);
  EXPECT_GT(opacity(), 0.9f);

  // The first message is still visible here. The same text object is used again, so the new words
  // replace it and the movement starts over.
  provider->DisplayLocalized("play", {7, 2});
  EXPECT_EQ(text->Get<AnimatedText>()->Text(), "PLAY");
  // The column is the provider's own 1, not the given 7; the height is the given 2 plus 3.
  EXPECT_EQ(text->Position(), (Vector2{1, 5})) << "above the given place, in its own column, from the beginning";
  world.Play(1.7f);
  EXPECT_FALSE(text->Get<AnimatedText>()->IsEnabled());
  EXPECT_NEAR(opacity(), 0, 0.001f);
  EXPECT_EQ(world.Log(), "");
}

TEST(TimeLimitedAddon, WritesHoursAndMinutes) {
  TestWorld world;
  // A part that is 0 is left out: 60 gives "1h" without minutes, and 0 gives no text at all. 125
  // is 2 x 60 + 5.
  const std::pair<int, const char*> cases[] = {{0, ""}, {59, "59m"}, {60, "1h"}, {90, "1h 30m"}, {125, "2h 5m"}};
  for (auto [minutes, text] : cases) EXPECT_EQ(TimeLimitedAddon::GetDurationText(minutes), text);
}

TEST(Confirmations, HaveTheirWords) {
  TestWorld world;
  auto keys = ConfirmationLocalizationData::GetKeys(ConfirmationType::TeamRemove1Of2);
  EXPECT_EQ(keys.titleKey, TextKey("removeMemberTitle"));
  EXPECT_EQ(keys.confirmButtonType, "Button_RemoveTeamMemberConfirmed1Of2");
  // A type without words is an error for the caller, not an empty window for the player.
  EXPECT_THROW(ConfirmationLocalizationData::GetKeys(ConfirmationType::Uninitialized), std::out_of_range);
}

TEST(Currency, IsGroupedByThousands) {
  TestWorld world;
  // The minus sign isn't counted among the digits, so the first group after it is the 1.
  const std::pair<int, const char*> cases[] = {{0, "0"}, {999, "999"}, {1250, "1,250"}, {-1250000, "-1,250,000"}};
  for (auto& [coins, text] : cases) EXPECT_EQ(CurrencyText(coins), text);
  // The separator follows the language that is loaded at the time of the call.
  LoadLocalization("German");
  EXPECT_EQ(CurrencyText(12500), "12.500");
}
