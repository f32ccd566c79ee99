#pragma once

#include <string_view>

#include "engine/draw/Renderer.h"
#include "engine/physics/Physics.h"

/// Names and numbers that traps, units and the battlefield share: the names in their puppets, where they are
/// drawn, and which layers see each other.
namespace ActorDefine {

using Name = std::string_view;

inline constexpr Name ANIMATION_NAME_TRAP_ATK = "attack";
inline constexpr Name ANIMATION_NAME_TRAP_IDLE = "await";
inline constexpr Name ANIMATION_NAME_TRAP_COOLDOWN = "cd";
inline constexpr Name ANIMATION_NAME_TRAP_RELOAD = "reload";
inline constexpr Name ANIMATION_EVENT_TRAP_FIRE = "fire";
inline constexpr Name ANIMATION_EVENT_TRAP_RAISE = "raise";
inline constexpr Name ANIMATION_EVENT_TRAP_RECYCLE = "recycle";

inline constexpr Name ANIMATION_NAME_UNIT_ATK = "attack";
inline constexpr Name ANIMATION_NAME_UNIT_IDLE = "await";
inline constexpr Name ANIMATION_NAME_UNIT_RUN = "run";
inline constexpr Name ANIMATION_NAME_UNIT_SKILL = "skill";
inline constexpr Name ANIMATION_NAME_UNIT_CAUTION = "caution";
inline constexpr Name ANIMATION_NAME_UNIT_DEATH = "death";
inline constexpr Name ANIMATION_NAME_UNIT_Die = "die";
inline constexpr Name ANIMATION_EVENT_UNIT_ATK = "Hit";
inline constexpr Name ANIMATION_EVENT_UNIT_SKILL = "skill";
inline constexpr Name ANIMATION_EVENT_UNIT_RUN = "run";
inline constexpr Name ANIMATION_EVENT_UNIT_RUN_START = "run_start";
inline constexpr Name ANIMATION_EVENT_UNIT_RUN_END = "run_end";

inline constexpr SortingLayer DRAW_SORTING_FLOOR = SortingLayer::Floor;
inline constexpr SortingLayer DRAW_SORTING_WALL = SortingLayer::Unit;
inline constexpr SortingLayer DRAW_SORTING_UNIT = SortingLayer::Unit;
inline constexpr SortingLayer DRAW_SORTING_SHADOW = SortingLayer::Shadow;
inline constexpr SortingLayer DRAW_SORTING_ONWALL = SortingLayer::OnWall;
inline constexpr SortingLayer DRAW_SORTING_ABOVE = SortingLayer::Above;
inline constexpr int DRAW_SORTING_TRAP_ORDER_FlOOR = 99;
inline constexpr int DRAW_SORTING_TRAP_ORDER_WALL = 10000;

inline constexpr LayerMask WALL_LAYER = MaskOf(ObjectLayer::Wall);
inline constexpr LayerMask ENEMY_LAYER = MaskOf(ObjectLayer::Enemy);
inline constexpr LayerMask PLAYER_LAYER = MaskOf(ObjectLayer::Player);
inline constexpr LayerMask NEUTRALITY_LAYER = MaskOf(ObjectLayer::Neutrality);
inline constexpr LayerMask ALL_HITTABLE_LAYER = WALL_LAYER | ENEMY_LAYER | PLAYER_LAYER | NEUTRALITY_LAYER;
inline constexpr LayerMask ENEMY_ATK_LAYER = ~ENEMY_LAYER;
inline constexpr LayerMask PLAYER_ATK_LAYER = ~PLAYER_LAYER;
inline constexpr LayerMask TRAP_ATK_LAYER = ENEMY_LAYER | NEUTRALITY_LAYER;
inline constexpr LayerMask BLOCK_UNIT_LAYER = WALL_LAYER | NEUTRALITY_LAYER;
inline constexpr LayerMask LAVA_OR_WATER = MaskOf(ObjectLayer::Water);

inline constexpr Name FLAYENEMY_TAG = "FlyEnemy";
inline constexpr Name BARRICADE_TAG = "Barricade";
inline constexpr Name LAVA_TAG = "Lava";
inline constexpr Name WATER_TAG = "Water";
inline constexpr Name UNDETECTABLE_TAG = "Undetectable";
inline constexpr Name TAG_IGNOREAVOID = "IgnoreAvoid";

}  // namespace ActorDefine
