/*
 * Turns XML into factories of behaviour trees, so that a file is parsed and compiled once and each
 * agent still gets nodes of its own. Plan walks the elements recursively: those with children
 * become composite nodes through Several, the others delegates compiled from expressions over the
 * agent. Nodes remember their progress and must not be shared; the compiled delegates are. A
 * mistake in the XML throws a TreeFault, which Load's path through Read logs and turns into null,
 * while Parse lets it through.
 */
using System.Linq.Expressions;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using static System.Linq.Expressions.Expression;

namespace Knockabout.Match.Robots;

/// <summary>
/// Reads behaviour trees from content/Ai. An element with a capital letter calls the agent's method of that name, with its attributes
/// as arguments; "if" compares properties, "set" changes them. A value is a constant or another property of the agent.
/// </summary>
public static class TreeReader<T>
{
    /// <summary>
    /// A null entry marks a file that couldn't be read, so it is neither tried nor logged again.
    /// Each T has its own dictionary.
    /// </summary>
    static readonly Dictionary<string, Func<Node<T>>?> known = [];
    /// <summary>
    /// Expressions are bound to this very object; a second parameter of the same type would be
    /// unknown to the lambda in Compile.
    /// </summary>
    static readonly ParameterExpression agent = Parameter(typeof(T));

    /// <summary>A tree of its own for each agent; nothing, and a line in the log, where the file has a fault.</summary>
    public static Node<T>? Load(string path)
    {
        if (!known.TryGetValue(path, out var make)) known[path] = make = Read(path);
        return make?.Invoke();
    }

    static Func<Node<T>>? Read(string path)
    {
        if (Assets.Text(path, ".xml") is not { } text) return null;
        try
        {
            return PlanAll(text);
        }
        catch (TreeFault fault)
        {
            Log.Fault(path + ".xml", fault.Line, fault.Message);
        }
        catch (XmlException e)
        {
            Log.Fault(path + ".xml", e.LineNumber, e.Message);
        }
        return null;
    }

    public static Node<T> Parse(string text) => PlanAll(text)();

    /// <summary>
    /// Without SetLineInfo the elements would carry no line numbers, and TreeFault.Line would be 0.
    /// </summary>
    static Func<Node<T>> PlanAll(string text) => Plan(XElement.Parse(text, LoadOptions.SetLineInfo));

    static Func<Node<T>> Plan(XElement element)
    {
        if (Unread(element) is { } name) throw new TreeFault(element, $"nobody reads \"{name}\" there");
        switch (element.Name.LocalName)
        {
            case "sequence": return Several(element, children => new Row<T>(children, TreeStatus.Failure));
            case "selector": return Several(element, children => new Row<T>(children, TreeStatus.Success));
            case "parallel": return Several(element, children => new Together<T>(children));
            // Again ignores how the row ended, so a failing child only cuts the round short and
            // the loop goes on.
            case "loop": return Several(element, children => new Again<T>(new Row<T>(children, TreeStatus.Failure)));
            case "random":
                // These come from the same elements in the same order as the children, so that
                // Draw can pair them by index.
                var weights = element.Elements().Select(e => Number(e, "weight", "1")).ToArray();
                return Several(element, children => new Draw<T>(children, weights));
            case "wait":
                var milliseconds = Number(element, "ms", "0");
                return () => new Pause<T>(milliseconds);
            // AndAlso stops at the first comparison that is false, so properties named after it
            // aren't read.
            case "if": return Leaf(Compile<TreeStatus>(Status(element.Attributes().Select(a => Comparison(element, a)).Aggregate(AndAlso))));
            // A block yields its last expression, hence the Success at the end. Assignments run in
            // the order of the attributes, so a later one sees what an earlier one has set.
            case "set": return Leaf(Compile<TreeStatus>(Block(element.Attributes().Select(a => Assignment(element, a)).Append(Constant(TreeStatus.Success)))));
            default: return Leaf(Call(element));
        }
    }

    /// <summary>A misspelt weight would count as 1.</summary>
    static XName? Unread(XElement element)
    {
        if (element.Name.LocalName is "if" or "set") return null; // whatever they name is asked for
        // For names such as "sequence" that match no method of the agent the list stays empty, and
        // any attribute except a weight under "random" is a fault.
        string[] read = element.Name == "wait" ? ["ms"] : [.. typeof(T).GetMethod(element.Name.LocalName)?.GetParameters().Select(parameter => parameter.Name!) ?? []];
        if (element.Parent?.Name == "random") read = [.. read, "weight"];
        return element.Attributes().FirstOrDefault(given => !read.Contains(given.Name.LocalName))?.Name;
    }

    static Func<Node<T>> Several(XElement element, Func<Node<T>[], Node<T>> make)
    {
        // ToArray plans the children at once, so their faults surface while Read can still catch
        // them, not when a tree is built.
        var plans = element.Elements().Select(Plan).ToArray();
        return () => make(Array.ConvertAll(plans, plan => plan()));
    }

    static Func<Node<T>> Leaf(Func<T, TreeStatus> act) => () => new Act<T>(act);

    /// <summary>
    /// A constant such as "3" is returned directly without compiling a lambda; a property is read
    /// afresh at each call.
    /// </summary>
    static Func<T, float> Number(XElement element, string name, string otherwise) =>
        Value(element, element.Attribute(name)?.Value ?? otherwise, typeof(float)) is var value && value is ConstantExpression { Value: float constant }
            ? _ => constant
            : Compile<float>(value);

    static Func<T, TResult> Compile<TResult>(Expression body) => Lambda<Func<T, TResult>>(body, agent).Compile();

    static Expression Status(Expression isTrue) => Condition(isTrue, Constant(TreeStatus.Success), Constant(TreeStatus.Failure));

    static Func<T, TreeStatus> Call(XElement element)
    {
        var method = typeof(T).GetMethod(element.Name.LocalName);
        if (method?.ReturnType != typeof(TreeStatus)) throw new TreeFault(element, $"nothing is called {element.Name}");
        // Without arguments the method itself serves as the delegate, with the agent as its
        // instance.
        if (method.GetParameters().Length == 0) return method.CreateDelegate<Func<T, TreeStatus>>();
        // Every parameter needs its attribute, even one that has a default value in C#.
        var arguments = method.GetParameters().Select(p => element.Attribute(p.Name!) is { } given
            ? Value(element, given.Value, p.ParameterType)
            : throw new TreeFault(element, $"{method.Name} needs \"{p.Name}\""));
        return Compile<TreeStatus>(Expression.Call(agent, method, arguments));
    }

    /// <summary>"below 2", "above 2", "not 2", or just "2".</summary>
    static Expression Comparison(XElement element, XAttribute given)
    {
        var left = PropertyOf(element, given.Name.LocalName);
        // "below 2" splits into "below" and "2", a plain "2" stays whole; the value is the last
        // word either way.
        string[] words = given.Value.Split(' ', 2);
        var right = Value(element, words[^1], left.Type);
        return words.Length == 1 ? Equal(left, right) : words[0] switch
        {
            "below" => LessThan(left, right),
            "above" => GreaterThan(left, right),
            "not" => NotEqual(left, right),
            _ => throw new TreeFault(element, $"\"{words[0]}\" compares nothing"),
        };
    }

    /// <summary>What can't be written keeps its value.</summary>
    static Expression Assignment(XElement element, XAttribute given)
    {
        var target = PropertyOf(element, given.Name.LocalName);
        // For a read-only property the value isn't even parsed, so a wrong one there raises no
        // fault.
        return typeof(T).GetProperty(given.Name.LocalName)!.CanWrite ? Assign(target, Value(element, given.Value, target.Type)) : Empty();
    }

    static Expression PropertyOf(XElement element, string name) =>
        typeof(T).GetProperty(name) is { } property ? Property(agent, property) : throw new TreeFault(element, $"the agent has no \"{name}\"");

    static Expression Value(XElement element, string text, Type type)
    {
        // Properties come first: a text that is both a property and an enum member is read as the
        // property.
        if (typeof(T).GetProperty(text) is { } property) return Convert(Property(agent, property), type);
        try
        {
            // The invariant culture makes "0.5" mean the same on a machine that writes decimals
            // with a comma.
            return Constant(type.IsEnum ? Enum.Parse(type, text) : System.Convert.ChangeType(text, type, System.Globalization.CultureInfo.InvariantCulture), type);
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException or InvalidCastException)
        {
            throw new TreeFault(element, $"\"{text}\" is no {type.Name}");
        }
    }

    sealed class TreeFault(XElement element, string message) : Exception(message)
    {
        public int Line => ((IXmlLineInfo)element).LineNumber;
    }
}
