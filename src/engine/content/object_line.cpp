#include "engine/content/object_line.h"

#include <algorithm>
#include <array>

#include "engine/content/did_you_mean.h"
#include "engine/fields/numbers.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene_object.h"

namespace {
struct Spot {
  std::string_view name;
  Vector2 share;  // the position on the parent, as shares of its size, from its lower left corner
};
constexpr std::array<Spot, 9> spots{{{"top-left", {0, 1}},
                                     {"top", {0.5f, 1}},
                                     {"top-right", {1, 1}},
                                     {"left", {0, 0.5f}},
                                     {"centre", {0.5f, 0.5f}},
                                     {"right", {1, 0.5f}},
                                     {"bottom-left", {0, 0}},
                                     {"bottom", {0.5f, 0}},
                                     {"bottom-right", {1, 0}}}};

bool startsWithSpotName(const Node& at) {
  float number;
  return !parseNumber(splitList(at.value)[0], number);
}

struct Length {
  bool ofParent = false;
  float amount = 0;
};

class ObjectLine {
 public:
  ObjectLine(const Node& line, SceneObject& object, Reader& reader) : m_object(object), m_reader(reader) {
    for (auto& item : line.items) {
      if (item.kind == Node::Pair) read(item);
    }
    if (object.rect) layDown(*object.rect);
  }
  bool shown = true;

 private:
  void read(const Node& pair) {
    const auto name = pair.name;
    if (name == "at")
      m_at = &pair;
    else if (name == "size")
      m_size = &pair;
    else if (name == "shown")
      shown = value<bool>(pair);
    else if (name == "rotation")
      m_object.setLocalRotation(value<Quaternion>(pair));
    else if (name == "scale")
      m_object.setLocalScale(scale(pair));
    else if (name == "layer")
      m_object.layer = value<Layer>(pair);
    else if (name == "tag")
      m_object.tag = removeQuotesAndEscapes(pair.value);
    else if (m_object.rect && isRectTransformField(name))
      m_reader.readPair(pair, m_object.rect.get(), typeOf<RectTransform>());
    else
      failUnknown(pair);
    if (name == "at" && !startsWithSpotName(pair)) m_object.setLocalPosition(value<Vector3>(pair));
  }

  template <class T>
  T value(const Node& pair) const {
    T value{};
    m_reader.readValue(pair, pair.value, {pair.name, &value, &typeOf<T>()});
    return value;
  }

  Vector3 scale(const Node& pair) const {
    if (pair.value.find(',') != pair.value.npos) return value<Vector3>(pair);
    const auto all = value<float>(pair);
    return {all, all, all};
  }

  bool isRectTransformField(std::string_view name) const {
    bool found = false;
    eachField(typeOf<RectTransform>(), m_object.rect.get(),
              [&](const Field& field) { found |= field.name == name; });
    return found;
  }

  [[noreturn]] void failUnknown(const Node& pair) const {
    std::vector<std::string_view> known{"at", "size", "shown", "rotation", "scale", "layer", "tag"};
    RectTransform any;
    eachField(typeOf<RectTransform>(), &any, [&](const Field& field) { known.push_back(field.name); });
    if (std::ranges::count(known, pair.name)) {
      m_reader.fail(pair, "'" + std::string(pair.name) + "' is only for objects on a screen");
    }
    m_reader.fail(pair, "an object has no '" + std::string(pair.name) +
                            "'; what belongs to a component stands behind its :Name" +
                            didYouMean(pair.name, known));
  }

  [[noreturn]] void failSize() const {
    m_reader.fail(*m_size, "size=" + std::string(m_size->value) +
                               ": width,height expected; * is the parent's size, *-40 is 40 less");
  }

  Length length(std::string_view text) const {
    Length length;
    length.ofParent = text.starts_with('*');
    if (length.ofParent) text.remove_prefix(text.starts_with("*+") ? 2 : 1);
    if (!(length.ofParent && text.empty()) && !parseNumber(text, length.amount)) failSize();
    return length;
  }

  void layDown(RectTransform& rect) const {
    const bool placed = m_at && startsWithSpotName(*m_at);
    if (!placed && !m_size) {
      rect.anchorMin = {0, 0};
      rect.anchorMax = {1, 1};
      return;
    }
    Vector2 share{0.5f, 0.5f}, inward;
    if (placed) readSpot(share, inward);
    if (!m_size) {  // with at=top but no size=, the object is as large as what is in it
      rect.pivot = share;
      rect.grows = true;
    }
    const auto sizes = m_size ? splitList(m_size->value) : std::vector<std::string_view>{"0", "0"};
    if (sizes.size() != 2) failSize();
    layDown(length(sizes[0]), share.x, inward.x,
            {&rect.anchorMin.x, &rect.anchorMax.x, &rect.offsetMin.x, &rect.offsetMax.x});
    layDown(length(sizes[1]), share.y, inward.y,
            {&rect.anchorMin.y, &rect.anchorMax.y, &rect.offsetMin.y, &rect.offsetMax.y});
  }

  struct Axis {
    float *anchorMin, *anchorMax, *offsetMin, *offsetMax;
  };
  static void layDown(Length length, float share, float inward, Axis axis) {
    const float shift = share == 1 ? -inward : inward;
    *axis.anchorMin = length.ofParent ? 0 : share;
    *axis.anchorMax = length.ofParent ? 1 : share;
    *axis.offsetMin = shift - share * length.amount;
    *axis.offsetMax = shift + (1 - share) * length.amount;
  }

  void readSpot(Vector2& share, Vector2& inward) const {
    const auto parts = splitList(m_at->value);
    const auto spot = std::ranges::find(spots, parts[0], &Spot::name);
    if (spot == spots.end()) {
      m_reader.fail(*m_at, "at=" + std::string(m_at->value) + ": there is no such place" +
                               didYouMean(parts[0], std::views::transform(spots, &Spot::name)));
    }
    share = spot->share;
    const bool fits = parts.size() == 1 || (parts.size() == 3 && parseNumber(parts[1], inward.x) &&
                                            parseNumber(parts[2], inward.y));
    if (!fits) m_reader.fail(*m_at, "at=" + std::string(m_at->value) + ": place or place,x,y expected");
  }

  SceneObject& m_object;
  Reader& m_reader;
  const Node *m_at = nullptr, *m_size = nullptr;
};
}  // namespace

bool readLineAndReturnVisibility(const Node& line, SceneObject& object, Reader& reader) {
  return ObjectLine(line, object, reader).shown;
}

bool belongsToScreen(const Node& lines) {
  return std::ranges::any_of(lines.items, [](const Node& item) {
    if (item.kind == Node::Part) return item.name == "Canvas";
    if (item.kind == Node::Pair)
      return item.name == "size" || (item.name == "at" && startsWithSpotName(item));
    return item.kind == Node::Line && !item.find(Node::Part, "Canvas") && belongsToScreen(item);
  });
}
