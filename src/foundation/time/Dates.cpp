/*
 * Weighs the device's clock against the network's time, as far as that is known, and answers from
 * both what a stored moment means now. Ends of seasons and weeks go through AskNetwork, which sums
 * up the comparison as a Trust. Claims and boosts go by the device's clock alone; if a stored
 * moment lies too far ahead, NoticedAt leaves a note in Storage, and later calls count from that
 * note instead of starting anew.
 */
#include "foundation/time/Dates.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "foundation/time/Clock.h"
#include "foundation/time/TimeUtilities.h"

static constexpr auto accuracy = TimeSpan::Hours(1);

enum class Trust { Nobody, Due, Wrong, Right };  // what the network's time says of the device's

static Trust AskNetwork() {
  // Due goes first: while an answer is on its way, a time known from before doesn't decide.
  if (Clock::IsNetworkTimeDue()) return Trust::Due;
  auto network = Clock::KnownNetworkUtcNow();
  if (!network) return Trust::Nobody;
  return IsApproximately(*network, Clock::UtcNow(), accuracy) ? Trust::Right : Trust::Wrong;
}

// --- seasons, weeks, events
DateTime Dates::Now() {
  auto device = Clock::UtcNow(), network = Clock::KnownNetworkUtcNow().value_or(device);
  return IsApproximately(network, device, accuracy) ? device : network;
}
TimeSpan Dates::TimeLeft(DateTime end) { return std::max(TimeSpan(), end - Now()); }

bool Dates::IsOver(DateTime end, bool isPaidFor) {
  // Both have to be past the end: with the device at 12:00, the network at 09:00 and an end at
  // 10:00, Now() is 09:00 and it isn't over.
  if (Clock::UtcNow() < end || Now() < end) return false;
  auto trust = AskNetwork();
  return trust != Trust::Due && !(trust == Trust::Nobody && isPaidFor);
}

bool Dates::IsClockRight() { return AskNetwork() == Trust::Right; }

// --- claims and boosts
static bool IsPossible(DateTime moment, TimeSpan furthest) {
  // A moment in the past gives a negative difference and passes.
  return moment - Clock::UtcNow() <= furthest || moment.Year() == DateTime::Max().Year();
}

// What is noted belongs to one stored moment: "1797591600 1829127600".
static std::string KeyOfNote(const std::string& name) { return name + "Ahead"; }

static std::optional<DateTime> Noticed(const std::string& name, DateTime moment) {
  // The space belongs to what is compared, so that 600 doesn't match a note that ends in "1600".
  auto its = Format(" {0}", moment.UnixSeconds());
  std::string note = Storage::Get(KeyOfNote(name), "");
  if (!note.ends_with(its)) return {};
  auto noticed = ReadNumber<std::int64_t>(std::string_view(note).substr(0, note.size() - its.size()));
  // A note from later than now can't be a start; NoticedAt then writes a new one.
  if (!noticed || *noticed > Clock::UtcNow().UnixSeconds()) return {};
  return DateTime::FromUnixSeconds(*noticed);
}

static DateTime NoticedAt(const std::string& name, DateTime moment) {
  if (auto noticed = Noticed(name, moment)) return *noticed;
  auto now = Clock::UtcNow();
  Log::Info("The device's clock was ahead: {0} counts from now", name);
  Storage::Set(KeyOfNote(name), Format("{0} {1}", now.UnixSeconds(), moment.UnixSeconds()));
  return now;
}

// Once it was too far ahead, it counts from then also during its last day.
DateTime Dates::Claim(const std::string& name, DateTime claim) {
  if (!IsPossible(claim, TimeSpan::Days(1))) return NoticedAt(name, claim);
  return claim > Clock::UtcNow() ? Noticed(name, claim).value_or(claim) : claim;
}
DateTime Dates::BoostEnd(const std::string& name, DateTime end, TimeSpan longest) {
  // With `longest` at 2 hours and an end 5 hours ahead, noticed at 12:00, this gives 14:00, and
  // the same on later calls.
  return IsPossible(end, longest) ? end : NoticedAt(name, end) + longest;
}
DateTime Dates::Stamp(TimeSpan behind) {
  auto device = Clock::UtcNow(), network = Clock::KnownNetworkUtcNow().value_or(device);
  return network - device > behind ? network : device;
}
