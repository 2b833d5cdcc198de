// Tests of the product catalogue. It must survive damaged lists from the server.
#include "../folder.h"
#include "../player/profile.h"
#include "services/catalogue/product_catalogue.h"

using namespace Service;

namespace {
std::string product(const std::string& id, const std::string& more = "") {
  return R"({"identifier":")" + id + R"(","category":"offer","description":"","consumable":true,)" +
         R"("purchaseInformation":[{"name":"regular","GooglePlay":"offer_gems"},)" +
         R"({"name":"weekend","GooglePlay":"offer_frenzy_weekend"},{"name":"night","GooglePlay":"offer_truck"}],)" +
         R"("properties":{"level":3},"defaultPurchasing":"regular")" + more + "}";
}
Json list(const std::string& products, int version = 1) {
  return readJson(R"({"version":)" + std::to_string(version) + R"(,"products":[)" + products + "]}");
}

struct Catalogue : testing::Test, Profile {
  const TestHome home;
  ProductCatalogue* catalogue = &make<ProductCatalogue>();

  std::string sold() {
    std::string names;
    for (auto& one : catalogue->Products()) names += one.Enabled() ? one.definition().Identifier : "";
    return names;
  }
  double priceOf(const std::string& id) {
    const auto* listing = catalogue->TryGetProduct(id)->PurchaseInformation();
    const auto price = listing ? listing->Pricing() : std::nullopt;
    return price ? double(price->m_euros) : 0;
  }
};
}  // namespace

TEST_F(Catalogue, KeepsTheValidProductsOfADamagedList) {
  ASSERT_TRUE(catalogue->Load(list(product("a") + "," + product("b"))));
  EXPECT_EQ(sold(), "ab");
  EXPECT_EQ(priceOf("a"), 4.99);
  EXPECT_TRUE(catalogue->ContainsProduct("a"));
  EXPECT_FALSE(catalogue->ContainsProduct("c"));

  int failures = 0;
  const auto failed = catalogue->CatalogueUpdateFailed.connect([&] { ++failures; });
  for (const Json& broken : {Json(), Json("?"), list(product("c"), 2)}) {
    EXPECT_FALSE(catalogue->Load(broken));
    EXPECT_EQ(sold(), "ab") << broken.text();
  }
  EXPECT_FALSE(catalogue->Load(readJson(R"({"version":1,"products":5})")));
  EXPECT_EQ(sold(), "") << "a catalogue without a list of products sells none";
  EXPECT_EQ(failures, 4);

  std::string endless = product("c");
  for (int i = 0; i < 1000; ++i) endless += "," + product("more" + std::to_string(i));
  EXPECT_TRUE(catalogue->Load(list(endless)));
  EXPECT_EQ(catalogue->Products().size(), 1003u) << "a catalogue can be long";

  const std::string malformed =
      R"({"identifier":"x"},7,{},{"identifier":"y","category":"","description":"","consumable":"yes"},)" +
      product("z", R"(,"class":"Unknown")");
  EXPECT_TRUE(catalogue->Load(list(malformed + "," + product("b") + "," + product("c"))));
  EXPECT_EQ(sold(), "bc");
  EXPECT_TRUE(catalogue->ContainsProduct("a")) << "a product that is no longer sold must stay known";
  EXPECT_TRUE(catalogue->Load(list("")));
  EXPECT_EQ(sold(), "");
}

TEST_F(Catalogue, IsCachedUntilTheServerAnswers) {
  catalogue->Load(list(product("a")));
  catalogue->TryGetProduct("a")->setPurchased(true);
  const Json before = catalogue->Export();
  catalogue = &make<ProductCatalogue>();
  EXPECT_EQ(catalogue->State(), ProductCatalogue::CatalogueState::Cached);
  EXPECT_EQ(catalogue->Export(), before);
  EXPECT_TRUE(catalogue->TryGetProduct("a")->Purchased());
  catalogue->RestoreDefaults();
  EXPECT_TRUE(make<ProductCatalogue>().Products().empty());
}

TEST_F(Catalogue, UsesThePricesOfTheMostImportantSale) {
  const auto sale = [this](const std::string& name, int64_t priority, int64_t lasts) {
    return SaleInformation{name, priority, int64_t(clock.utc) + lasts, {"a", "unknown"}};
  };
  catalogue->Load(list(product("a")));
  catalogue->setSales({sale("night", 3, 1000), sale("weekend", 5, 30), sale("nowhere", 9, 1000)});
  EXPECT_EQ(priceOf("a"), 0.99);
  EXPECT_EQ(catalogue->TryGetProduct("a")->Sale, "weekend");
  catalogue->Load(list(product("a")));
  EXPECT_TRUE(catalogue->TryGetProduct("a")->OnSale()) << "a new list must not end the sale";
  clock.utc += 61;
  frames(650, 0.1);
  EXPECT_EQ(catalogue->TryGetProduct("a")->Sale, "night")
      << "after the end of a sale, the next one must count";
  catalogue->setSales({});
  EXPECT_EQ(priceOf("a"), 4.99);

  const Json told = readJson(R"({"sale":"{\"name\":\"weekend\",\"productsIdentifiers\":[\"a\",5]}"})");
  EXPECT_EQ(StoreMessaging::ProcessSaleMessage(told, 7)->ProductsIdentifiers, std::vector<std::string>{"a"});
  for (const char* broken : {"{}", R"({"sale":"?"})", R"({"sale":"{}"})", R"({"sale":5})"})
    EXPECT_FALSE(StoreMessaging::ProcessSaleMessage(readJson(broken), 7)) << broken;
}
