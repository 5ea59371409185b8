#include "level/obstacles/chains/ChainLine.h"

DESCRIBE(ChainLine)

static constexpr float leastMove = 0.002f;  // metres: less can't be seen, and would cost a new form
static constexpr float farAway = 1000;

void ChainLine::Follow(std::vector<Ref<Object>> newLinks) {
  links = std::move(newLinks);
  Get<Shape>()->Points.clear();
  OnLateUpdate();
}

int ChainLine::FindClosest(Vector2 place) const {
  auto distance = [&](const Ref<Object>& link) { return Distance(link->Position(), place); };
  return links.empty() ? 0 : int(std::ranges::min_element(links, {}, distance) - links.begin());
}

void ChainLine::SetLook(const std::string& material) {
  auto shape = Get<Shape>();
  shape->Material = material;
  shape->Rebuild();
}

// Bodies that a joint connects don't meet. This one is too long to ever hold anything.
void ChainLine::Pass(Ref<Body> body) {
  auto leash = object->Add<Rope>();
  leash->FindsConnectedAnchor = false;
  leash->Length = farAway;
  leash->ConnectedBody = body;
}
void ChainLine::PassAll() {
  if (auto line = Get<Collider>()) line->SetEnabled(false);
}

// Handles along the line between the neighbours: a hanging chain is a smooth bow.
Shape::Point ChainLine::PointAt(std::size_t link) const {
  auto place = [&](std::size_t i) { return object->ToLocal(links[i]->Position()); };
  Vector2 before = place(link > 0 ? link - 1 : 0), after = place(std::min(link + 1, links.size() - 1));
  Vector2 handle = (after - before) * (1 / 6.0f);
  return {place(link), handle * -1, handle};
}

void ChainLine::OnLateUpdate() {
  auto shape = Get<Shape>();
  if (links.size() < 2) return;
  auto hasMoved = [&](std::size_t i) {
    return Distance(shape->Points[i].at, object->ToLocal(links[i]->Position())) > leastMove;
  };
  bool isStill = shape->Points.size() == links.size();
  for (std::size_t i = 0; isStill && i < links.size(); ++i) isStill = !hasMoved(i);
  if (isStill) return;
  shape->Points.clear();
  for (std::size_t i = 0; i < links.size(); ++i) shape->Points.push_back(PointAt(i));
  shape->Rebuild();
}
