/*
 * Rolls the dice of the rules: plain numbers, chances, weighted choices and draws of several
 * indices. Everything but ShufflePlace takes its rolls from the same Dice::Rules, so adding,
 * dropping or moving a roll changes what later ones decide. WeightedIndex is the core of the
 * weighted choices: RandomIndices and DrawIndices call it with a sum they have already made, and
 * ParsePick reaches it through RandomIndices.
 */
#include <numeric>

#include "Engine/Core/Dice.h"
#include "Framework/Common/Common.h"

namespace {
int Roll(int n) { return Dice::Rules().Below(n); }
int64_t Sum(std::span<const int> weights) { return std::accumulate(weights.begin(), weights.end(), int64_t{0}); }

// "value-weight"; without a weight it counts 1.
struct Weighted {
  std::string value;
  int weight = 1;
  bool given = false;
  explicit Weighted(std::string_view entry) {
    auto parts = Split(entry, "-");
    value = parts[0];
    given = parts.size() > 1;
    if (given) weight = Value(parts[1]).ToInt();
  }
};
}  // namespace

int Common::Rand(int n, int offset) { return offset + Roll(n); }
float Common::RandFloat(float n, float offset) { return static_cast<float>(offset + Dice::Rules().Unit() * n); }

bool Common::Chance(int chance, int total) {
  if (chance >= total) return true;
  // Below 1 nothing is rolled. For 30 of 100 the rolls 0 to 29 succeed.
  return chance >= 1 && Roll(total) < chance;
}

bool Common::ChanceFloat(float chance, float total) {
  if (chance >= total) return true;
  return chance > 0 && chance > RandFloat(total, 0);
}

int Common::WeightedIndex(std::span<const int> weights, int total, int count) {
  if (count == -1) count = static_cast<int>(weights.size());
  if (count < 2) return 0;
  // Checked before the weights are summed or read, as both would run past their end.
  if (count > static_cast<int>(weights.size())) throw std::out_of_range("fewer weights than things to choose from");
  if (total == -1) total = ClampToInt(Sum(weights.first(static_cast<size_t>(count))));
  int rolled = Roll(total);
  // Weights 2, 0, 3 have the total 5: rolls 0 and 1 give index 0, and rolls 2 to 4 pass the loop
  // and give index 2.
  for (int i = 0; i < count - 1; ++i) {
    if (weights[i] == 0) continue;
    if (rolled < weights[i]) return i;
    rolled -= weights[i];
  }
  return count - 1;
}

std::vector<int> Common::RandomIndices(int n, int k, std::span<const int> weights) {
  std::vector<int> pool(n), drawn;
  std::iota(pool.begin(), pool.end(), 0);
  const int sum = ClampToInt(Sum(weights));
  int left = n;
  for (int i = k == -1 ? n : k; i > 0 && n > 0; --i) {
    if (left < 1) left = n;  // another pass over the pool as it now stands
    const int at = sum ? WeightedIndex(weights, sum) : Roll(left);
    drawn.push_back(pool.at(at));
    // The drawn index is swapped behind the part still open. With n = 3 and a roll of 0, the pool
    // 0, 1, 2 becomes 2, 1, 0, and the next roll is among the first two.
    std::swap(pool[at], pool[--left]);
  }
  return drawn;
}

std::vector<int> Common::DrawIndices(int n, int k, std::vector<int>* weights) {
  std::vector<int> pool(n), drawn;
  std::iota(pool.begin(), pool.end(), 0);
  int64_t sum = weights ? Sum(*weights) : 0;
  for (int i = k == -1 ? n : k; i > 0 && !pool.empty(); --i) {
    const int size = static_cast<int>(pool.size());
    // Once the remaining weights add up to 0, the rest is drawn evenly.
    const int at = sum ? WeightedIndex(*weights, ClampToInt(sum), size) : Roll(size);
    if (sum) {  // the later weights move up; the last one stays and is out of reach from now on
      sum -= weights->at(at);
      // Keeps weights and pool in step. Drawing index 0 of weights 1, 2, 3 leaves 2, 3, 3 and a
      // sum of 5; the next call looks at the first two.
      std::copy(weights->begin() + at + 1, weights->end(), weights->begin() + at);
    }
    drawn.push_back(pool[at]);
    pool.erase(pool.begin() + at);
  }
  return drawn;
}

std::vector<std::string> Common::ParsePick(std::string_view text, bool weighted) {
  if (text.find(';') == text.npos) return Split(text, ",");
  auto entries = Split(text, ";");
  if (!weighted) return {entries[Rand(static_cast<int>(entries.size()))]};
  std::vector<Weighted> all(entries.begin(), entries.end());
  std::vector<int> weights;
  // If no entry names a weight the list stays empty, and RandomIndices rolls evenly. In "a-3;b"
  // the weights are 3 and 1, so a comes up three times in four.
  if (std::any_of(all.begin(), all.end(), [](auto& entry) { return entry.given; }))
    for (auto& entry : all) weights.push_back(entry.weight);
  return {all[RandomIndices(static_cast<int>(all.size()), 1, weights)[0]].value};
}

int Common::ShufflePlace(int size) { return Dice::Other().Below(size); }
