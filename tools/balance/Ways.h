#pragma once

#include <vector>

class Field;
class TileBase;

/// What bars the way of somebody who looks for one. Sooner or later all boxes are broken, unless
/// `areBoxesWhole`; a boss breaks barricades as well.
struct Bars {
    std::vector<const TileBase*> closed = {};
    bool areBoxesWhole = false;
    bool areBarricadesWhole = true;
};

/// Finds the shortest way from that cell to the portal, cell by cell. It is empty when there is none left.
std::vector<const TileBase*> FindWay(const TileBase& start, const Bars& bars = {});

/// Returns the cells where enemies begin.
std::vector<const TileBase*> FindGates(const Field& field);

/// Where a tunnel takes enemies from and to.
struct Tunnelling {
    const TileBase* mouth;
    const TileBase* exit;
    float share;  // of those who pass its mouth
};

/// Finds the tunnels in the order in which enemies come to them.
std::vector<Tunnelling> FindTunnels(const Field& field);
