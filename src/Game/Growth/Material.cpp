/*
 * Does the sums shared by everything that gives up things for growth: the worth of a choice, the
 * copies still missing, and a choice made for the player. The subclass supplies offers, worth,
 * need and owner.
 */
#include "Game/Growth/Material.h"

#include "Engine/Core/Numbers.h"
#include "Game/Entity/Role/Role.h"

int Material::Points(const Given& given) const {
  int64_t sum = 0;
  // Keys that the owner doesn't hold, or that are no ThingItem, count for nothing.
  for (auto [key, count] : given.Each())
    if (auto* offer = dynamic_cast<ThingItem*>(Owner().GetThing(key.Str()).Get())) sum += Points(*offer, count);
  return ClampToInt(sum);
}

int Material::CopiesWorth(ThingItem& skill, int count) { return ClampToInt(int64_t{count} * skill.QualityFactor()); }

int Material::Missing(const Given& given, ThingItem& offer) const { return CopiesFor(Need() - Points(given), offer); }

int Material::CopiesFor(int left, ThingItem& offer) const {
  const int each = Points(offer, 1);
  // Rounded up: 100 points at 30 each take 4 copies. With nothing left to fill it still gives 1.
  return each < 1 ? 0 : std::clamp(static_cast<int>((int64_t{left} + each - 1) / each), 1, std::max(1, Most(offer)));
}

void Material::BestFirst(std::vector<Ref<ThingItem>>& offers, const std::string& same) {
  std::stable_sort(offers.begin(), offers.end(), [&](auto& a, auto& b) {
    if ((a->tid == same) != (b->tid == same)) return a->tid == same;
    return a->Quality() != b->Quality() ? a->Quality() > b->Quality() : a->count > b->count;
  });
}

bool Material::HasSpare() const {
  return std::ranges::any_of(Offers(), [this](auto& offer) { return Spare(*offer) > 0; });
}

Material::Given Material::Enough() const {
  Given given;
  const auto offers = Offers();
  int left = Need();
  // From the least useful on. The result may fall short of Need when the spare things run out, so
  // callers must check it.
  for (auto offer = offers.rbegin(); offer != offers.rend() && left > 0; ++offer)
    if (const int count = std::min(CopiesFor(left, **offer), Spare(**offer)); count > 0) {
      given[(*offer)->id] = count;
      left -= Points(**offer, count);
    }
  return given;
}
