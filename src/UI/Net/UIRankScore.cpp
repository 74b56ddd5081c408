/*
 * Lists only colors for MEMBERS; the constructor sets the boards.
 */
#include "UI/Net/UIRankScore.h"

MEMBERS(UIRankScore, UIBoard, colors)
