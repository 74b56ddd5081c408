// What nearly every file includes, read by the compiler once.
#pragma once
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Engine/Core/EventEmitter.h"
#include "Engine/Core/Members.h"
