// What packages of the store hold, as the economy says now.
#include "devtools/panel/Dropdown.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/catalogue/Products.h"

// The dropdown's choice goes to ShowPackageContent, which puts what GetContent finds on the label;
// PackageName keeps the name that was asked for last.
class InAppUnitTests : public Component {
 public:
  void ExitIAPUnitTest() { object->SetActive(false); }
  void ShowPackageContent(std::string name) {
    PackageName = std::move(name);
    Content->Text = "Package Content:\n" + GetContent(PackageName);
  }
  static std::string GetContent(std::string name) {
    if (name == "BLANK") return "";
    auto inApp = ValueOf<InAppEnum>(name);
    auto campaign = ValueOf<CampaignEnum>(name);
    // In-app packages are asked first, so a name that both enums have means the in-app one. A name
    // that neither has, or one without a product or a row, gives an empty text.
    auto* product = inApp ? Products::Find(*inApp) : campaign ? Products::Find(*campaign) : nullptr;
    auto* row = product ? product->Row() : nullptr;
    return row ? CreateInAppLog(*row) : "";
  }

 private:
  static std::string CreateInAppLog(const IInAppData& row);
  void OnStart() override {
    std::vector<std::string> names;
    // In-app names come first and campaigns after them, without BLANK, for which GetContent has
    // nothing to tell.
    for (auto* kinds : {&AllOf<InAppEnum>(), &AllOf<CampaignEnum>()})
      for (auto& kind : *kinds)
        if (kind.name != "BLANK") names.push_back(kind.name);
    dp->SetOptions(std::move(names));
    dp->Changed.Add(this, [this](int) { ShowPackageContent(dp->Text()); });
    // SetOptions raises nothing, so the first package has to be shown by hand.
    ShowPackageContent(dp->Text());
  }

  Ref<Dropdown> dp;
  Ref<Label> Content;
  std::string PackageName;
};
DESCRIBE(InAppUnitTests, dp, Content, PackageName, ExitIAPUnitTest, ShowPackageContent, GetContent)

std::string InAppUnitTests::CreateInAppLog(const IInAppData& row) {
  auto text = Format("Coin Count: {0}\n", row.Coin());
  // Generic, so that the two lists of boosters needn't have the same type.
  auto add = [&](auto& boosters) {
    for (auto& booster : boosters)
      text += Format("Booster Type: {0}Booster Count: {1}\n", booster.booster, booster.amount);
  };
  add(row.Boosters());
  add(row.MenuPlayBoosters());
  return text + Format("Free Play Count: {0}\nHarvest Half Time Count: {1}\nHas in app package remove ads: {2}\n",
                       row.FreePlay(), row.HarvestHalfTime(), row.RemoveAds());
}
