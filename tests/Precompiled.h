// What every test includes, read by the compiler once.
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "src/Precompiled.h"
