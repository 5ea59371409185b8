#include "level/obstacles/chains/ChainLine.h"

DESCRIBE(ChainLine)

// Metres that a link must move for a new picture, and for a new form, which costs much more.
static constexpr float leastSeen = 0.002f, leastFelt = 0.01f;
static constexpr float farAway = 1000;

void ChainLine::Follow(std::vector<Ref<Object>> newLinks) {
  links = std::move(newLinks);
  Get<Shape>()->Points.clear();
  drawn.clear();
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

// The line stands still for all that lies on it. So what lands there gives the link a push.
void ChainLine::OnContactBegin(const Contact& contact) {
  static constexpr float leastSpeed = 1, part = 0.4f;
  if (links.empty() || contact.speed < leastSpeed) return;
  links[std::size_t(FindClosest(contact.point))]->Get<Body>()->Velocity += contact.normal * (contact.speed * part);
}

static bool HaveMoved(const std::vector<Vector2>& now, const std::vector<Vector2>& before, float least) {
  auto isNear = [&](Vector2 a, Vector2 b) { return Distance(a, b) < least; };
  return !std::ranges::equal(now, before, isNear);
}

void ChainLine::OnLateUpdate() {
  if (links.size() < 2) return;
  places.clear();
  for (auto& link : links) places.push_back(object->ToLocal(link->Position()));
  if (HaveMoved(places, drawn, leastSeen)) Draw();
  if (auto line = Get<EdgeCollider>(); line && HaveMoved(places, line->Points, leastFelt)) line->Points = places;
}

// Handles along the line between the neighbours: a hanging chain is a smooth bow.
void ChainLine::Draw() {
  drawn = places;
  auto shape = Get<Shape>();
  shape->Points.clear();
  for (std::size_t i = 0; i < places.size(); ++i) {
    Vector2 before = places[i > 0 ? i - 1 : 0], after = places[std::min(i + 1, places.size() - 1)];
    Vector2 handle = (after - before) * (1 / 6.0f);
    shape->Points.push_back({places[i], handle * -1, handle});
  }
  shape->Rebuild();
}
