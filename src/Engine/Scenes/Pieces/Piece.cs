using System.Numerics;
using System.Xml.Linq;

namespace Knockabout.Engine.Scenes;

/// <summary>Something of an arena to see. It stands still or moves with its mover.</summary>
/// <param name="Element">What it is and looks like; see <see cref="PieceBook"/>.</param>
public readonly record struct Piece(XElement Element, Matrix4x4 Place, Mover? Mover);
