#pragma once

/// The buildings that code names, by their ids in the tables.
namespace BuildingIds {

constexpr int Headquarters = 10001;
constexpr int Gate = 10003;
constexpr int ResearchCenter = 10005;
constexpr int Shipyard = 10006;
constexpr int MaintenancePlant = 10008;
constexpr int Reinforcements = 10010;
constexpr int Market = 10011;
constexpr int Shelter = 10012;
constexpr int Food = 10015, Metal = 10016, Oil = 10017, Uranium = 10018;
constexpr int MetalPlant = 10019;  ///< where the folk come from
constexpr int Stages = 10020;
constexpr int SignIn = 10021;

}  // namespace BuildingIds
