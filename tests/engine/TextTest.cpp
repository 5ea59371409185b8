/*
 * Tests text from single letters up to labels on a screen. ShapedText first turns words into
 * glyphs with Shape, then splits them into lines with Wrap, and Place hands out the glyphs of a
 * line from left to right. The Label tests build on this: choosing a size, balancing lines,
 * drawing through shared glyph pages and taking words from the player's language. The last test
 * asks which texts on the screen can really be read.
 */
#include "engine/Test.h"
#include "engine/Text.h"
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/Language.h"
#include "engine/text/Readable.h"
#include "engine/text/ShapedText.h"
#include "engine/world/World.h"

// The text and its lines are kept between calls, so Wrap works on whatever was shaped last, and
// lines holds the result of the latest Wrap.
struct LettersInLines : testing::Test {
  TestWorld world;
  ShapedText text;
  ShapedText::Lines lines;

  float WidthOf(std::string_view words) {
    text.Shape(words, Font::Named("Text"));
    text.Wrap(ShapedText::Endless, lines);
    return lines.width;
  }
  std::string Wrapped(std::string_view words, float width) {  // as "one|two"
    text.Shape(words, Font::Named("Text"));
    text.Wrap(width, lines);
    std::string all;
    for (auto& line : lines.all) {
      EXPECT_LE(line.width, width + 0.01f) << words;
      // Cuts the words by from and to as byte positions; the texts wrapped here are plain ASCII,
      // where a letter is one byte. An empty line shows as two bars in a row, except at the very
      // start, where it leaves no bar.
      all += (all.empty() ? "" : "|") + std::string(words.substr(line.from, line.to - line.from));
    }
    return all;
  }
  std::vector<int> OnScreen(std::string_view words) {  // which letters, from the left
    WidthOf(words);
    std::vector<int> letters;
    for (auto& line : lines.all)
      text.Place(line, [&](const ShapedText::Glyph& glyph, float) { letters.push_back(glyph.letter); });
    return letters;
  }
};

TEST_F(LettersInLines, EndAtSpacesAndCutOnlyWhatIsTooLong) {
  EXPECT_EQ(Wrapped("pop the balls", ShapedText::Endless), "pop the balls");
  // The inner WidthOf shapes and wraps in the same fixture, which does no harm because it is done
  // before Wrapped begins.
  EXPECT_EQ(Wrapped("pop the balls", WidthOf("pop the")), "pop the|balls") << "the space after a line takes no room";
  EXPECT_EQ(Wrapped("pop\n\nthe balls", ShapedText::Endless), "pop||the balls");
  EXPECT_FALSE(lines.breaksWords);
  // The long word gets a line of its own before it is cut at the fourth letter, and what is left
  // of it shares a line with the next word.
  EXPECT_EQ(Wrapped("a mmmmmm b", WidthOf("mmmm")), "a|mmmm|mm b");
  EXPECT_TRUE(lines.breaksWords);
  // Wraps the last text again without shaping it. Without its two spaces it has 8 letters, each
  // wider than the line.
  text.Wrap(0.1f, lines);
  EXPECT_EQ(lines.all.size(), 8u) << "one letter a line at least";
}

// An A and a V move closer together, so the mixed word is narrower than its letters apart.
TEST_F(LettersInLines, AreKerned) { EXPECT_LT(WidthOf("AVAVAV"), WidthOf("AAA") + WidthOf("VVV") - 0.1f); }

TEST_F(LettersInLines, RunFromRightToLeftWhereTheirScriptDoes) {
  EXPECT_EQ(OnScreen("ab 12"), (std::vector{0, 1, 2, 3, 4}));
  // The text starts with Hebrew, so it runs from the right as a whole: the number stands leftmost
  // but is itself read from the left, then come the space and the two letters in reverse. In the
  // line below the text starts with Latin, and just the Hebrew pair is turned round.
  EXPECT_EQ(OnScreen("אב 12"), (std::vector{3, 4, 2, 1, 0})) << "digits keep their order";
  EXPECT_EQ(OnScreen("ab אב c"), (std::vector{0, 1, 2, 4, 3, 5, 6}));
}

TEST_F(LettersInLines, TakeTheFirstFileThatHasThem) {
  for (auto* font : {"Title", "Heading", "Text"})
    for (auto* words : {"Level 38, 1.250 +", "Życie ľščťžýáí", "Ваши жизни", "Οι ζωές σου", "שלום", "المستوى",
                        "小明さん", "김서연"}) {
      text.Shape(words, Font::Named(font));
      text.Wrap(ShapedText::Endless, lines);
      text.Place(lines.all.at(0), [&](const ShapedText::Glyph& glyph, float) {
        // Glyph 0 is what a font shows for a letter it doesn't have.
        EXPECT_NE(glyph.id, 0u) << font << ": " << words << " at " << glyph.letter;
      });
    }
}

TEST_F(LettersInLines, SurviveWhatCantBeShown) {
  EXPECT_EQ(WidthOf(""), 0);
  // Bytes that aren't valid UTF-8 still take up room instead of ending the text.
  EXPECT_GT(WidthOf("a\xff\xc3"), WidthOf("a"));
  text.Shape("abc", Font({"gone"}));
  text.Wrap(1, lines);
  EXPECT_EQ(lines.width, 0);
  EXPECT_EQ(world.News(), "Font: can't read the font gone\n");
}

TEST(Label, TakesTheLargestSizeThatFits) {
  TestWorld world;
  auto label = world.Load<Label>(R"({ "Label": { "AutoSize": true, "Width": 400, "RoomHeight": 130 } })");
  auto sizeOf = [&](std::string text) {
    label->Text = text;
    world.Frames();
    // A text may be wider than the label at the smallest size alone, where there is nothing left
    // to shrink.
    EXPECT_TRUE(label->Size == label->MinSize || label->TextSize().x <= 400.1f) << text;
    return label->Size;
  };
  EXPECT_EQ(sizeOf("5"), 118) << "as high as its room";
  float one = sizeOf("WELL DONE, FARMER");
  EXPECT_GT(one, 50) << "in two lines";
  EXPECT_LT(sizeOf("WELL DONE, DEAR OLD FARMER"), one);
  // One word of 300 letters fits at no size, so the search ends at the smallest.
  EXPECT_EQ(sizeOf(std::string(300, 'W')), 28);

  label->AutoSize = false;
  // The size was 28 from the long word and is kept, though with AutoSize this text had 118.
  EXPECT_EQ(sizeOf("5"), 28) << "stays as it was";
}

TEST(Label, LeavesNoWordAloneWhereLinesAreCentered) {
  TestWorld world;
  auto label = world.Load<Label>(R"({ "Label": { "Width": 600, "Text": "Check your connection and try again." } })");
  auto centered = label->TextSize();
  label->Align = Label::Side::Left;
  // The same height means the same number of lines, so centered text is evened out without taking
  // another line. Its widest line gets shorter by more than a fifth.
  EXPECT_EQ(label->TextSize().y, centered.y);
  EXPECT_LT(centered.x, label->TextSize().x * 0.8f);
}

TEST(Label, LooksTheSameAfterItsPagesWereFilledWithOthers) {
  TestWorld world;
  Device device(Device::Kind::Picture, 270, 480, "");
  Painter painter(device);
  World::Now().draw = [&] { painter.Draw(); };
  world.Load(R"({ "Camera": { "Clears": true } })");
  world.Load(R"({ "Label": { "Text": "LEVEL 38", "Size": 200, "Outline": "#8A2E02" } })");
  world.Frames();
  auto before = device.Pixels();

  auto other = world.Load<Label>(R"({ "Label": { "Wraps": false, "Outline": "#8A2E02" } })");
  other->Text = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
  auto& pages = GlyphPages::On(device);
  // Shows 52 letters in ever new sizes, at most 8 of them from 1000 down to 552, until the glyph
  // pages run full and are emptied, which also throws out the letters of the first label.
  for (int size = 1000; size > 500 && !pages.EmptyingCount(); size -= 64) {
    other->Size = float(size);
    world.Frames();
  }
  // If nothing had been emptied, the comparison below would prove nothing.
  EXPECT_GT(pages.EmptyingCount(), 0);
  other->object->SetActive(false);
  world.Frames();
  // With the other label hidden the picture must be the same to the pixel, though the letters of
  // the first had to be drawn into the pages again.
  EXPECT_EQ(device.Pixels(), before);
}

TEST(Texts, AreThoseOfThePlayersLanguage) {
  TestWorld world;
  // Added to the English texts alone, so in German it has to fall back to these. The label's own
  // Text fills the {0}.
  Language::Instance->english["only english"] = "Barn {0}";
  auto label = world.Load<Label>(R"({ "Label": { "Key": "moves" } })");
  float width = label->TextSize().x;
  EXPECT_EQ(label->Shown(), "MOVES");

  Texts::SetLanguage("German");
  EXPECT_EQ(label->Shown(), "ZÜGE");
  // The width measured in English mustn't be kept for the German word.
  EXPECT_NE(label->TextSize().x, width);
  label->Key = "only english";
  label->Text = "7";
  EXPECT_EQ(label->Shown(), "Barn 7");
  label->Key = "no such";
  // A missing key shows itself on the label but isn't logged.
  EXPECT_EQ(label->Shown(), "TEXT_NOT_FOUND (no such)");
  EXPECT_TRUE(label->Key.IsMissing());
  EXPECT_EQ(world.News(), "");

  Texts::SetLanguage("Elvish");
  EXPECT_EQ(Texts::Language(), "English");
  EXPECT_EQ(world.News(), "Localization (Elvish) file not found; loading English\n");
}

TEST(ReadableTexts, AreThoseThatAPlayerCanSee) {
  TestWorld world;
  world.Load(R"({ "Camera": {} })");
  world.Load(R"({ "at": [0, -2], "Label": { "Text": "in the world" } })");
  // Every label but two fails for a reason of its own: no text, switched off, too faint, too
  // small, off the screen. The mask is 200 high around its middle, so it shows what lies within
  // 100: the label at 80 is seen and the one at 130 isn't.
  world.Load(R"({ "Canvas": {}, "children": [
    { "Label": { "Text": "on a canvas" } },
    { "Label": { "Text": "" } },
    { "Label": { "Text": "switched off" }, "active": false },
    { "Label": { "Text": "faded by a group" }, "Group": { "Alpha": 0.1 } },
    { "Label": { "Text": "growing" }, "scale": [0.05, 0.05] },
    { "Label": { "Text": "beside the screen" }, "at": [800, 0] },
    { "Frame": { "Size": [200, 200] }, "Mask": {}, "children": [
      { "Label": { "Text": "in a list" }, "at": [0, 80] },
      { "Label": { "Text": "scrolled away" }, "at": [0, 130] }
    ] }
  ] })");
  world.Frames();
  EXPECT_EQ(ReadableTexts(), (std::vector<std::string>{"in the world", "on a canvas", "in a list"}));
}
