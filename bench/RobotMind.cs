/*
 * Describes a robot in one line of text: its place, speed, stick, running step, target, statuses
 * and prop. Much of this is read by reflection from fields of the robot's mind, looked up by name.
 * StepOf walks the live tree and the XML it stands in side by side, so both must have the same
 * shape.
 */
using System.Collections;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Match.Actor;
using Knockabout.Match.Robots;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>Tells where a robot is, and at which step of its tree.</summary>
static class RobotMind
{
    /// <summary>
    /// Line info has to be kept while parsing, since StepOf reports the line of the running step.
    /// </summary>
    static readonly XElement plan = XElement.Parse(Assets.Text("Ai/NavTestBT", ".xml")!, LoadOptions.SetLineInfo);

    public static string Tell(HumanController puppet)
    {
        var place = puppet.Position;
        var speed = puppet._interactionSystem.hips.body.Velocity;
        var robot = puppet.Owner.Get<FirstAgent>();
        // Without a plan the later lookups give null too, and the line shows a stick at rest and
        // no step or target.
        var mind = Field(robot, "plan");
        var stick = mind is null ? default : (System.Numerics.Vector3)Field(mind, "Stick")!;
        var step = Field(mind, "Tree") is { } tree ? StepOf(tree, plan) : null;
        var target = (Field(mind, "Target") as Knockabout.Engine.Scenes.SceneObject)?.Get<HumanController>()?._humanActor._userName;
        var role = PlayerConstSettings.GetRole(puppet.GetCharacterID()).roleIcon[6..];
        var prop = PropStaticData.GetProp(puppet.PropSlot(1).propID)?.propIcon;
        return $"{puppet._humanActor._userName,-12} {role,-7} side {puppet._humanActor._teamID} at {place.X,5:0.0} {place.Y,4:0.0} {place.Z,5:0.0}, speed {speed.X,4:0.0} {speed.Y,4:0.0} {speed.Z,4:0.0}, "
            + $"stick {stick.X,4:0.0} {stick.Z,4:0.0}, {step} -> {target} [{(puppet.IsAttacking() ? "strikes " : "")}{string.Join(' ', puppet.Statuses.Select(status => status.targetStatus))}] {prop}";
    }

    /// <summary>The running step and its line in the tree's file.</summary>
    static string StepOf(object node, XElement element)
    {
        if (!element.HasElements) return $"{((IXmlLineInfo)element).LineNumber} {element}";
        // A node with a single child has no element of its own, so the walk goes one level down in
        // the tree only.
        if (Field(node, "<child>P") is { } row) return StepOf(row, element);
        var children = (IList)Field(node, "<children>P")!;
        // Nodes without a number in "next" are asked for their "drawn" child; if that is not in
        // the list, IndexOf gives -1 and the first child is taken.
        int next = Field(node, "next") as int? ?? Math.Max(children.IndexOf(Field(node, "drawn")), 0);
        // After its last child a node's index may equal the count: with three children, 3 becomes
        // 2, and the last one is shown.
        return StepOf(children[Math.Min(next, children.Count - 1)]!, element.Elements().ElementAt(Math.Min(next, children.Count - 1)));
    }

    /// <summary>
    /// Answers null for a missing owner or field alike, so a renamed field raises no error here but
    /// leaves a gap in the text. Private fields of a base class are not found.
    /// </summary>
    static object? Field(object? owner, string name) => owner?.GetType().GetField(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)?.GetValue(owner);
}
