// The order in which things lie over each other: for the painter, and for fingers that look for the topmost.
#pragma once
#include <algorithm>
#include <tuple>
#include <vector>

// A thing, or a sorted group whose things lie together in the place that it has itself.
struct Ordered {
  int group = 0;  // that it lies in; 0: none
  int layer = 0, order = 0;
  int number = 0;  // in the tree
  int opens = 0;   // the group that it stands for
};

// Without the groups, from back to front. Sorts `items` themselves.
template <class Item> void PutInOrder(std::vector<Item>& items, std::vector<const Item*>& sorted, int group = 0) {
  if (!group)
    std::sort(items.begin(), items.end(), [](const Ordered& a, const Ordered& b) {
      return std::tie(a.group, a.layer, a.order, a.number) < std::tie(b.group, b.layer, b.order, b.number);
    });
  auto isBefore = [](const Ordered& item, int wanted) { return item.group < wanted; };
  auto item = std::lower_bound(items.begin(), items.end(), group, isBefore);
  for (; item != items.end() && item->group == group; ++item) {
    if (item->opens) PutInOrder(items, sorted, item->opens);
    else sorted.push_back(&*item);
  }
}
