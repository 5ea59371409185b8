/*
 * Turns placed letters into textured quads and draws them, one call for each stretch on the same
 * page. Draw rebuilds the quads only when the look has changed or the pages have been emptied
 * since. Clear marks the mesh as unbuilt but Add doesn't, so new letters belong between a Clear
 * and the next Draw.
 */
#include "engine/text/TextMesh.h"

void TextMesh::Clear() {
  letters.clear();
  emptyings = -1;
}

void TextMesh::Draw(Painter& painter, const TextLook& wanted) {
  auto& pages = GlyphPages::On(painter.device);
  if (emptyings != pages.EmptyingCount() || look != wanted) Build(pages, wanted);

  static std::vector<int> triangles;  // the same for every text: two for each letter
  // Letter 1 gets 4, 5, 6, 4, 6, 7. first is fixed before the six are added, since the size it
  // comes from grows with each.
  while (triangles.size() < corners.size() / 4 * 6)
    for (int first = int(triangles.size()) / 6 * 4; int corner : {0, 1, 2, 0, 2, 3})
      triangles.push_back(first + corner);
  for (auto& part : parts)
    painter.Mesh(pages.Use(part.page), std::span(corners).subspan(part.from, part.count),
                 std::span(triangles).first(part.count / 4 * 6));
}

void TextMesh::Build(GlyphPages& pages, const TextLook& wanted) {
  look = wanted;
  corners.clear();
  parts.clear();
  if (look.outlineWidth > 0) {
    // Drawn from back to front. The shadow is that of the outline, so without an outline there is
    // none.
    if (look.shadow > 0) AddQuads(pages, look.outlineWidth, look.shadow, look.outline, look.outline);
    AddQuads(pages, look.outlineWidth, 0, look.outline, look.outline);
  }
  AddQuads(pages, 0, 0, look.color, look.colorBelow);
  emptyings = pages.EmptyingCount();
}

void TextMesh::AddQuads(GlyphPages& pages, float outline, float down, Color top, Color foot) {
  static std::vector<std::pair<GlyphPages::Cell, const Letter*>> seen;
  seen.clear();
  // A size of 12 drawn from pages of size 24 gives 0.5, and an outline of 1 becomes 2 on the page.
  float shrink = look.size / float(look.sizeOnPages);  // from the pixels in which a letter is drawn
  for (auto& letter : letters)
    if (auto cell = pages.Find(*letter.file, letter.glyph, look.sizeOnPages, outline / shrink); cell.page >= 0)
      seen.push_back({cell, &letter});
  // Sorting by page keeps the draw calls few; being stable, it leaves letters of one page in the
  // order of the text.
  std::stable_sort(seen.begin(), seen.end(), [](auto& a, auto& b) { return a.first.page < b.first.page; });

  for (auto& [cell, letter] : seen) {
    if (parts.empty() || parts.back().page != cell.page) parts.push_back({cell.page, int(corners.size()), 0});
    parts.back().count += 4;
    // The mix is 0 at the foot of the line and 1 at the height of capitals. The shadow adds its
    // offset back, so that it is colored as if it weren't lowered.
    auto colorAt = [&](float y) { return Mix(foot, top, (y - letter->foot) / look.capitals); };
    float row = std::round((letter->at.y - down) / shrink);  // a whole one, for crisp edges above and below
    auto add = [&](float x, float y, float u, float v) {
      Vector2 at{letter->at.x + x * shrink, (row + y) * shrink};
      corners.push_back({at * look.unit, {u, v}, colorAt(at.y + down)});
    };
    auto& [min, max] = cell.around;
    auto& [topLeft, bottomRight] = cell.onTexture;
    add(min.x, max.y, topLeft.x, topLeft.y);
    add(max.x, max.y, bottomRight.x, topLeft.y);
    add(max.x, min.y, bottomRight.x, bottomRight.y);
    add(min.x, min.y, topLeft.x, bottomRight.y);
  }
}
