/*
 * Looks up the attribution service's tokens for milestones, products and levels in one table read
 * from content. Milestones and products go through Get, which logs a missing token as an error;
 * levels don't.
 */
#include "analytics/AttributionTokens.h"

#include "engine/Complete.h"
#include "engine/Content.h"
#include "engine/Log.h"

struct TokenTable {
  Complete<OrderedMap<Milestone, std::string>, Each<Milestone>> Milestones;
  OrderedMap<int, std::string> Levels;
  OrderedMap<std::string, std::string> Products;
};
DESCRIBE(TokenTable, Milestones, Levels, Products)

static const Table<TokenTable> tokens{"analytics/AttributionTokens.json"};

template <class K> static std::string Get(const OrderedMap<K, std::string>& all, const K& key) {
  if (auto* token = all.Find(key)) return *token;
  Log::Error("The attribution service has no token for {0}", key);
  return "";
}
std::string AttributionTokens::Of(Milestone milestone) { return Get(tokens->Milestones, milestone); }
std::string AttributionTokens::OfProduct(const std::string& productId) { return Get(tokens->Products, productId); }
// Looked up without Get, since a level without a token is nothing unusual and shouldn't fill the
// log with errors.
std::string AttributionTokens::OfLevel(int level) {
  auto* token = tokens->Levels.Find(level);
  return token ? *token : "";
}
