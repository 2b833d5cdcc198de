#pragma once
#include <list>
#include <map>
#include <optional>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/formats/json.h"
#include "engine/scene/component.h"
#include "platform/phone/phone_shop.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
struct User;
}

namespace Service {
// A name by which a product is sold in the phones' shops: its usual one, or that of a sale.
struct Purchasing {
  std::string Name, GooglePlay, iTunesConnect, Amazon;

  const std::string& ProductIdentifier() const { return GooglePlay; }  // in the shop of this phone
  std::optional<platform::PhonePrice> Pricing() const;                 // none: it is not sold there
  FIELDS(Name, GooglePlay, iTunesConnect, Amazon)
};

// While it lasts, products are sold by its name.
struct SaleInformation {
  std::string Name;
  int64_t Priority = 0, Expires = 0;  // in UTC
  std::vector<std::string> ProductsIdentifiers;
};

// Something that the phone's shop sells for the game. The device remembers it over restarts.
class StoreProduct : public Referable {
 public:
  // What the catalogue says of it.
  struct Definition {
    std::string Identifier, Category, Description;
    bool Consumable = true;  // or it is bought once
    std::vector<Purchasing> ProductPurchasing;
    std::map<std::string, std::string> Properties;
    std::string DefaultPurchasingIdentifier;
    FIELDS(Identifier, Category, Description, Consumable, ProductPurchasing, Properties,
           DefaultPurchasingIdentifier)
  };
  static std::optional<Definition> read(const Json&);  // none if it is malformed
  Json Save() const;                                   // reads back as the same

  explicit StoreProduct(const std::string& identifier);
  void Load(Definition);
  const Definition& about() const { return m_definition; }

  const Purchasing* DefaultPurchaseInformation() const {
    return listing(m_definition.DefaultPurchasingIdentifier);
  }
  const Purchasing* PurchaseInformation() const;  // the sale's, as long as there is one
  const Purchasing* listing(const std::string& name) const;
  std::string Sale;  // its name; empty: none
  bool OnSale() const { return PurchaseInformation() != DefaultPurchaseInformation(); }

  // ---- what the device remembers of it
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

// All that the phone's shop sells for the game, as the backend platform tells it. Until that has answered,
// and if what it says makes no sense, it is what was known before.
class ProductCatalogue : public Component {
 public:
  static constexpr int Version = 1;  // of the only format that is read
  ENUM_MEMBER(CatalogueState, Defaults, Cached, Latest)
  Event<> CatalogueUpdated, CatalogueUpdateFailed;

  CatalogueState State() const { return m_state; }
  const std::list<StoreProduct>& Products() const { return m_products; }
  StoreProduct* TryGetProduct(std::string_view identifier);  // none if there is none
  bool ContainsProduct(std::string_view identifier) { return TryGetProduct(identifier); }

  void UpdateCatalogue(bool forceUpdate);      // asks, unless it is up to date or being asked for
  bool Load(const Json& catalogueDefinition);  // false: it was refused, and all is as it was
  Json Export() const;
  void RestoreDefaults();  // forgets all that the device knows

  // ---- sales: of several on one product that with the highest priority counts, else the first
  void setSales(std::vector<SaleInformation>);
  const std::vector<SaleInformation>& Sales() const { return m_sales; }

 private:
  void enabled() override;
  void onPaused(bool paused);
  void onReady(bool ready);
  void LoadCatalogue();
  Routine<> Download();
  Routine<> endSales();
  void applySales();

  std::list<StoreProduct> m_products;
  std::vector<SaleInformation> m_sales;
  CatalogueState m_state{};
  RoutineHandle m_update, m_checker;
};

// Asks for messages about sales whenever somebody logs in or comes back to the game.
class StoreMessaging : public Component {
 public:
  static std::optional<SaleInformation> ProcessSaleMessage(const Json& data, int64_t expires);

 private:
  void enabled() override;
  void refresh();
  void onPaused(bool paused) { paused ? void() : refresh(); }
  void onLoginChanged(const backend::User* user) { user ? refresh() : void(); }
  Routine<> readMessages();
  RoutineHandle m_reading;
};
}  // namespace Service
