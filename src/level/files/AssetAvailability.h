// Whether content is on the device, could be brought there, or doesn't exist yet.
#pragma once
#include <algorithm>

enum class AssetAvailability { NotAvailable, LocallyAvailable, RemotelyAvailable };

inline bool IsAvailableLocallyOrRemotely(AssetAvailability a) { return a != AssetAvailability::NotAvailable; }

// Of things that are only of use together.
inline AssetAvailability GetCommon(AssetAvailability a, AssetAvailability b) {
  bool isThere = IsAvailableLocallyOrRemotely(a) && IsAvailableLocallyOrRemotely(b);
  return isThere ? std::max(a, b) : AssetAvailability::NotAvailable;
}
