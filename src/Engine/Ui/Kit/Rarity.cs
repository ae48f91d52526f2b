/*
 * Ranks five grades, with values from 0 for Common to 4 for Legendary.
 */
namespace Knockabout.Engine.Ui;

enum Rarity { Common, Uncommon, Rare, Epic, Legendary }
