/*
 * Keeps one Meeting for each pair of colliders and kind of touch, shared by the lists of both.
 * Touch and Part count the touching parts and note the change; TakeNews compares the count with
 * isTold. Whoever takes the news must flip isTold, or the same state would count as news again.
 */
#include "engine/physics/Meetings.h"

#include "engine/physics/SimulatedCollider.h"

std::shared_ptr<Meeting> Meetings::Find(const SimulatedCollider& a, const SimulatedCollider& b, bool isSolid) {
  // Either list would do, so the shorter is searched: a ball with two meetings rather than a floor
  // with hundreds.
  bool isShorter = a.meetings.size() < b.meetings.size();
  auto& one = isShorter ? a : b;
  auto* other = isShorter ? &b : &a;
  for (auto& meeting : one.meetings)
    if (meeting->Other(&one) == other && meeting->isSolid == isSolid) return meeting;
  return nullptr;
}

void Meetings::NoteChange(const std::shared_ptr<Meeting>& meeting) {
  if (!std::exchange(meeting->hasChanged, true)) changes.push_back(meeting);
}

Meeting& Meetings::Touch(SimulatedCollider& a, SimulatedCollider& b, bool isSolid) {
  auto meeting = Find(a, b, isSolid);
  if (!meeting) {
    bool isOlder = a.Number() < b.Number();
    meeting = std::make_shared<Meeting>();
    meeting->first = isOlder ? &a : &b;
    meeting->second = isOlder ? &b : &a;
    meeting->isSolid = isSolid;
    a.meetings.push_back(meeting);
    b.meetings.push_back(meeting);
  }
  ++meeting->touchingParts;
  NoteChange(meeting);
  return *meeting;
}

void Meetings::Part(SimulatedCollider& a, SimulatedCollider& b, bool isSolid) {
  auto meeting = Find(a, b, isSolid);
  if (!meeting) return;  // one of the two is leaving
  --meeting->touchingParts;
  NoteChange(meeting);
}

// The list of changes may still hold the meeting; isOver tells its readers to pass over it.
static void Unlink(const std::shared_ptr<Meeting>& meeting) {
  std::erase(meeting->first->meetings, meeting);
  std::erase(meeting->second->meetings, meeting);
  meeting->isOver = true;
}

std::shared_ptr<Meeting> Meetings::TakeFrom(SimulatedCollider& leaving) {
  if (leaving.meetings.empty()) return nullptr;
  auto meeting = leaving.meetings.front();
  Unlink(meeting);
  return meeting;
}

std::vector<std::shared_ptr<Meeting>> Meetings::TakeNews() {
  auto news = std::exchange(changes, {});
  std::erase_if(news, [](auto& meeting) {
    meeting->hasChanged = false;
    // This must come before the sorting below, which reads both colliders: those of a finished
    // meeting may no longer exist.
    if (meeting->isOver) return true;
    bool isTouching = meeting->touchingParts > 0;
    // Begun and ended between two calls: nobody hears of it. One whose beginning was told stays
    // linked, so a later touch finds it again.
    if (!isTouching && !meeting->isTold) Unlink(meeting);
    return isTouching == meeting->isTold;
  });
  auto order = [](auto& m) { return std::tuple(m->first->Number(), m->second->Number(), m->isSolid); };
  std::sort(news.begin(), news.end(), [&](auto& a, auto& b) { return order(a) < order(b); });
  return news;
}
