#pragma once
#include <list>
#include <map>
#include <optional>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"
#include "engine/scene/component.h"
#include "platform/device/network_state.h"
#include "platform/phone/phone_shop.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
struct User;
}

namespace Service {
// The ids of a product in the phones' shops. The price depends on the id: a product has one `Purchasing` for
// its usual price, and can have others for sales.
struct Purchasing {
  std::string Name, GooglePlay, iTunesConnect, Amazon;

  // Returns the product's id in the phone's shop. Only the ids of Google Play are used so far.
  const std::string& ProductIdentifier() const { return GooglePlay; }
  std::optional<platform::PhonePrice> Pricing() const;  // price in this phone's shop; none: not sold there
  FIELDS(Name, GooglePlay, iTunesConnect, Amazon)
};

// A sale. Until it ends, some products have other ids and prices in the phone's shop.
struct SaleInformation {
  std::string Name;
  int64_t Priority = 0;
  int64_t Expires = 0;  // when the sale ends, in seconds since 1970, UTC
  std::vector<std::string> ProductsIdentifiers;
};

// A product that the phone's shop sells for the game. The device stores it, so that it is known after a
// restart.
class StoreProduct : public Referable {
 public:
  // What the backend platform's catalogue says about the product.
  struct Definition {
    std::string Identifier, Category, Description;
    bool Consumable = true;  // false: meant to be bought only once; nothing checks that yet
    std::vector<Purchasing> ProductPurchasing;
    std::map<std::string, std::string> Properties;
    std::string DefaultPurchasingIdentifier;
    FIELDS(Identifier, Category, Description, Consumable, ProductPurchasing, Properties,
           DefaultPurchasingIdentifier)
  };
  static std::optional<Definition> read(const Json&);  // returns none if the JSON is malformed
  Json Save() const;                                   // returns JSON that read() can read

  explicit StoreProduct(const std::string& identifier);
  void Load(Definition);
  const Definition& definition() const { return m_definition; }

  const Purchasing* DefaultPurchaseInformation() const {
    return listing(m_definition.DefaultPurchasingIdentifier);
  }
  // Returns the product's ids and price for the current sale, or else the usual ones; null if both are
  // missing.
  const Purchasing* PurchaseInformation() const;
  const Purchasing* listing(const std::string& name) const;
  std::string Sale;  // name of the sale in which the product is now; empty: none
  bool OnSale() const { return PurchaseInformation() != DefaultPurchaseInformation(); }

  // The next eight functions read or change flags of the product, which are stored on the device.
  bool Enabled() const { return flag("e", true); }
  bool Purchased() const { return flag("p", false); }
  bool New() const { return flag("n", true); }
  bool Discontinued() const { return flag("d", false); }
  void SetEnabled(bool yes) { m_state->Set("e", yes); }
  void setPurchased(bool yes) { m_state->Set("p", yes); }
  void setNew(bool yes) { m_state->Set("n", yes); }
  void setDiscontinued(bool yes) { m_state->Set("d", yes); }

 private:
  bool flag(std::string_view name, bool otherwise) const;
  Definition m_definition;
  std::shared_ptr<platform::DictionaryValue> m_state;
};

// The products that the phone's shop sells for the game, as the backend platform lists them.
class ProductCatalogue : public Component {
 public:
  // The version of the catalogue's format. Catalogues with another one are refused.
  static constexpr int Version = 1;
  ENUM_MEMBER(CatalogueState, Defaults, Cached, OutOfDate, Latest)  // nothing sets OutOfDate yet
  Event<> CatalogueUpdated, CatalogueUpdateFailed;

  CatalogueState State() const { return m_state; }
  const std::list<StoreProduct>& Products() const { return m_products; }
  StoreProduct* TryGetProduct(std::string_view identifier);  // returns null if there is no such product
  bool ContainsProduct(std::string_view identifier) { return TryGetProduct(identifier); }

  // Updates the catalogue, unless the catalogue is up to date and `forceUpdate` is false.
  void UpdateCatalogue(bool forceUpdate);
  // Updates the products from this catalogue, and disables all others. Returns false if the catalogue is
  // unusable.
  bool Load(const Json& catalogueDefinition);
  Json Export() const;
  void RestoreDefaults();  // deletes all stored products; only tests call this

  // Sets the sales that run now. If several concern the same product, the one with the highest priority
  // counts.
  void setSales(std::vector<SaleInformation>);
  const std::vector<SaleInformation>& Sales() const { return m_sales; }

 private:
  void enabled() override;
  void onPaused(bool paused);
  void onPlatformReady(bool ready);
  void onNetworkStateChanged(platform::NetworkState::Status);
  void LoadCatalogue();
  Routine<> Download();
  Routine<> removeExpiredSales();
  void applySales();

  std::list<StoreProduct> m_products;
  std::vector<SaleInformation> m_sales;
  CatalogueState m_state{};
  RoutineHandle m_update, m_checker;
};

// Requests the current sales from the backend platform, and passes them to the ProductCatalogue.
class StoreMessaging : public Component {
 public:
  static std::optional<SaleInformation> ProcessSaleMessage(const Json& data, int64_t expires);

 private:
  void enabled() override;
  void refresh();
  void onPaused(bool paused) { paused ? void() : refresh(); }
  void onLoginChanged(const backend::User* user) { user ? refresh() : void(); }
  Routine<> fetchSales();
  RoutineHandle m_reading;
};
}  // namespace Service
