#include "services/catalogue/product_catalogue.h"

#include <algorithm>

#include "engine/device/application.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "services/binder.h"

namespace Service {
using platform::KeyValueStorage;

namespace {
const std::string keys = "st:p:";  // how the keys of stored products begin; the product's identifier follows
constexpr const char* resource = "ProductCatalogue";

backend::TrivaneManager* backendPlatform() {
  const auto& servers = GameLogic::Binder::OnlineServiceManager;
  return servers ? &servers->platform : nullptr;
}

// Returns any JSON value as text; null as an empty text.
std::string textOf(const Json* value) {
  if (!value || value->isNull()) return {};
  const auto* text = value->as<std::string>();
  return text ? *text : value->text();
}

Json parseOrNull(const std::string& text) {
  try {
    return readJson(text);
  } catch (const std::exception&) {
    return {};
  }
}
}  // namespace

// ---- One product of the catalogue

std::optional<platform::PhonePrice> Purchasing::Pricing() const {
  return platform::phoneShop()->priceOf(ProductIdentifier());
}

std::optional<StoreProduct::Definition> StoreProduct::read(const Json& json) {
  const auto identifier = json.get<std::string>("identifier"), category = json.get<std::string>("category"),
             description = json.get<std::string>("description");
  const auto consumable = json.get<bool>("consumable");
  const bool isKnown = textOf(json.find("class")).empty() || textOf(json.find("class")) == "StoreProduct";
  if (!identifier || identifier->empty() || !category || !description || !consumable || !isKnown) return {};
  Definition definition{*identifier, *category, *description, *consumable, {}, {}, {}};
  for (const Json* listing : backend::objectsIn(json, "purchaseInformation")) {
    const auto name = listing->get<std::string>("name");
    if (!name) return {};
    definition.ProductPurchasing.push_back({*name, textOf(listing->find("GooglePlay")),
                                            textOf(listing->find("iTunesConnect")),
                                            textOf(listing->find("Amazon"))});
  }
  if (const auto properties = json.get<Json::Object>("properties")) {
    for (auto& [name, value] : *properties) definition.Properties[name] = textOf(&value);
  }
  definition.DefaultPurchasingIdentifier = textOf(json.find("defaultPurchasing"));
  return definition;
}

Json StoreProduct::Save() const {
  Json listings = Json::List(), properties = Json::Object();
  for (auto& [name, google, apple, amazon] : m_definition.ProductPurchasing)
    listings.add(
        Json::Object{{"name", name}, {"iTunesConnect", apple}, {"GooglePlay", google}, {"Amazon", amazon}});
  for (auto& [name, value] : m_definition.Properties) properties[name] = value;
  return Json::Object{{"identifier", m_definition.Identifier},
                      {"category", m_definition.Category},
                      {"description", m_definition.Description},
                      {"consumable", m_definition.Consumable},
                      {"purchaseInformation", std::move(listings)},
                      {"properties", std::move(properties)},
                      {"defaultPurchasing", m_definition.DefaultPurchasingIdentifier}};
}

StoreProduct::StoreProduct(const std::string& identifier) {
  auto& storage = KeyValueStorage::Instance();
  m_definition.Identifier = identifier;
  m_state = storage.TryGetKeyValue<platform::DictionaryValue>(keys + identifier);
  if (!m_state) m_state = storage.SetDictionary(keys + identifier, {});
  const auto* known = m_state->Find("df");
  const auto definition = known ? read(parseOrNull(known->to<std::string>())) : std::nullopt;
  if (definition && definition->Identifier == identifier) m_definition = *definition;
}

void StoreProduct::Load(Definition definition) {
  m_definition = std::move(definition);
  m_state->Set("i", m_definition.Identifier);
  m_state->Set("df", Save().text());
}

bool StoreProduct::flag(std::string_view name, bool otherwise) const {
  const auto* value = m_state->Find(name);
  const bool* known = value ? value->as<bool>() : nullptr;
  return known ? *known : otherwise;
}

const Purchasing* StoreProduct::listing(const std::string& name) const {
  const auto& all = m_definition.ProductPurchasing;
  const auto found = std::ranges::find(all, name, &Purchasing::Name);
  return found == all.end() ? nullptr : &*found;
}
const Purchasing* StoreProduct::PurchaseInformation() const {
  const auto* sale = Sale.empty() ? nullptr : listing(Sale);
  return sale ? sale : DefaultPurchaseInformation();
}

// ---- ProductCatalogue: the list of all products

void ProductCatalogue::enabled() {
  on(application().paused, &ProductCatalogue::onPaused);
  if (auto* platform = backendPlatform()) on(platform->ReadyStateChanged, &ProductCatalogue::onPlatformReady);
  on(platform::networkState().NetworkStateChanged, &ProductCatalogue::onNetworkStateChanged);
  LoadCatalogue();
  if (platform::isOnline()) UpdateCatalogue(false);
  if (!m_update.running()) CatalogueUpdateFailed();
}
void ProductCatalogue::onPaused(bool paused) {
  if (!paused) UpdateCatalogue(false);
}
void ProductCatalogue::onPlatformReady(bool ready) {
  if (ready) UpdateCatalogue(false);
}
void ProductCatalogue::onNetworkStateChanged(platform::NetworkState::Status now) {
  if (now == platform::NetworkState::Status::Online) UpdateCatalogue(false);
}

StoreProduct* ProductCatalogue::TryGetProduct(std::string_view identifier) {
  const auto found = std::ranges::find_if(
      m_products, [&](auto& product) { return product.definition().Identifier == identifier; });
  return found == m_products.end() ? nullptr : &*found;
}

// Loads the products that the device has stored.
void ProductCatalogue::LoadCatalogue() {
  m_products.clear();
  for (auto& [key, entry] : KeyValueStorage::Collection(KeyValueStorage::Instance().GetKeySpace())) {
    if (key.starts_with(keys)) m_products.emplace_back(key.substr(keys.size()));
  }
  // Leave out products without a category: their stored data is missing or damaged.
  std::erase_if(m_products, [](auto& product) { return product.definition().Category.empty(); });
  m_state = CatalogueState::Cached;
}

void ProductCatalogue::UpdateCatalogue(bool forceUpdate) {
  const bool isUpToDate = m_state == CatalogueState::Latest && !forceUpdate;
  if (!m_update.running() && !isUpToDate && backendPlatform()) start(m_update, Download());
}

// Updates the catalogue from the remote configuration. If the download fails, tries again each minute.
Routine<> ProductCatalogue::Download() {
  constexpr double untilNextTry = 60;
  auto& configuration = backendPlatform()->remoteConfig;
  // The first update can use the configuration that the game has downloaded at its start.
  const bool isKnown = m_state != CatalogueState::Latest && configuration.GetResource(resource) &&
                       configuration.ConfigLoadedFromServer();
  while (!isKnown) {
    const auto asked = configuration.RequestLatestConfig(!configuration.GetResource(resource));
    co_await asked;
    if (asked.IsSuccessful()) break;
    co_await unscaledSeconds(untilNextTry);
  }
  const auto* told = configuration.GetResource(resource);
  Load(told ? parseOrNull(told->GetResourceValue("catalogue")) : Json());
}

bool ProductCatalogue::Load(const Json& catalogue) {
  const auto fail = [this](const char* why) {
    logWarning(std::string("The new product catalogue ") + why);
    CatalogueUpdateFailed();
    return false;
  };
  if (catalogue.get<int>("version") != Version) return fail("has another version: the former one stays");
  for (StoreProduct& product : m_products) product.SetEnabled(false);
  const auto products = catalogue.get<Json::List>("products");
  if (!products) return fail("has no list of products: none is for sale now");
  std::vector<StoreProduct::Definition> sound;
  for (const Json& entry : *products) {
    if (auto product = StoreProduct::read(entry))
      sound.push_back(std::move(*product));
    else
      logWarning("The product catalogue has a malformed product, which is left out: " +
                 entry.text().substr(0, 100));
  }
  for (auto& definition : sound) {
    StoreProduct* product = TryGetProduct(definition.Identifier);
    if (!product) product = &m_products.emplace_back(definition.Identifier);
    product->Load(std::move(definition));
    product->SetEnabled(true);
  }
  KeyValueStorage::Instance().Flush();
  m_state = CatalogueState::Latest;
  applySales();
  CatalogueUpdated();
  return true;
}

Json ProductCatalogue::Export() const {
  Json products = Json::List();
  for (auto& product : m_products) products.add(product.Save());
  return Json::Object{{"products", std::move(products)}, {"version", Version}};
}

void ProductCatalogue::RestoreDefaults() {
  auto& storage = KeyValueStorage::Instance();
  m_products.clear();
  for (auto& [key, entry] : KeyValueStorage::Collection(storage.GetKeySpace())) {
    if (key.starts_with(keys)) storage.Remove(key);
  }
  m_state = CatalogueState::Defaults;
}

// ---- Sales: for some time, a product has other ids and prices

void ProductCatalogue::setSales(std::vector<SaleInformation> sales) {
  m_sales = std::move(sales);
  applySales();
  start(m_checker, removeExpiredSales());
}

void ProductCatalogue::applySales() {
  for (StoreProduct& product : m_products) {
    const SaleInformation* best = nullptr;
    for (auto& sale : m_sales) {
      const bool isMeant = std::ranges::count(sale.ProductsIdentifiers, product.definition().Identifier) &&
                           product.listing(sale.Name);
      if (isMeant && (!best || sale.Priority > best->Priority)) best = &sale;
    }
    product.Sale = best ? best->Name : "";
  }
}

Routine<> ProductCatalogue::removeExpiredSales() {
  constexpr double betweenLooks = 60;
  while (!m_sales.empty()) {
    const auto now = int64_t(clock().utc);
    if (std::erase_if(m_sales, [now](auto& sale) { return sale.Expires < now; })) applySales();
    co_await unscaledSeconds(betweenLooks);
  }
}

void StoreMessaging::enabled() {
  on(application().paused, &StoreMessaging::onPaused);
  if (auto* platform = backendPlatform()) on(platform->users.LoginChanged, &StoreMessaging::onLoginChanged);
  refresh();
}

void StoreMessaging::refresh() {
  auto* platform = backendPlatform();
  if (platform && !platform->users.session().empty()) start(m_reading, fetchSales());
}

Routine<> StoreMessaging::fetchSales() {
  auto& messaging = backendPlatform()->messaging;
  const auto asked = messaging.RefreshMessages("android");
  co_await asked;
  if (!asked.IsSuccessful()) co_return;
  std::vector<SaleInformation> sales;
  for (auto& message : messaging.AllMessages()) {
    if (message.Type != backend::MessageTypes::MessageTypeSale) continue;
    auto sale = ProcessSaleMessage(message.Data, message.ExpiryTime);
    if (!sale) continue;
    std::erase_if(sales, [&](auto& former) { return former.Name == sale->Name; });
    sales.push_back(std::move(*sale));
  }
  if (const auto catalogue = Binder::System<ProductCatalogue>) catalogue->setSales(std::move(sales));
}

std::optional<SaleInformation> StoreMessaging::ProcessSaleMessage(const Json& data, int64_t expires) {
  const Json sale = parseOrNull(textOf(data.find("sale")));
  const auto name = sale.get<std::string>("name");
  if (!name) return {};
  SaleInformation read{*name, sale.get<int64_t>("priority").value_or(0), expires, {}};
  if (const auto products = sale.get<Json::List>("productsIdentifiers")) {
    for (const Json& product : *products) {
      if (const auto* identifier = product.as<std::string>()) read.ProductsIdentifiers.push_back(*identifier);
    }
  }
  return read;
}
}  // namespace Service
