// What a player presses, switches, moves and types into. All work with mouse, finger and keyboard.
#pragma once
#include "Engine/UI/Button.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Toggle.h"
