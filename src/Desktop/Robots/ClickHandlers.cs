using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Desktop.Robots;

/// <summary>What the game's code does on a click, by the names of the methods: "StoreDialog.Buy".</summary>
internal static class ClickHandlers
{
    private const BindingFlags Everything =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>All that is given to a button somewhere in the code, whether a player gets there or not.</summary>
    public static IEnumerable<string> GetAllNames() =>
        typeof(Dialog).Assembly.GetTypes().Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetMethods(Everything).Concat<MethodBase>(type.GetConstructors(Everything)))
            .Where(static method => method.GetMethodBody() is not null && !method.ContainsGenericParameters)
            .SelectMany(GivenIn).Distinct();

    /// <summary>What a click on this button does; none where it is said in a class of its own.</summary>
    public static string? FindName(Button button) => button.Click is { } click ? NameOf(Inner(click).Method) : null;

    private static IEnumerable<string> GivenIn(MethodBase method)
    {
        MethodInfo? given = null;
        foreach (var (code, operand) in PatchProcessor.ReadMethodBody(method))
        {
            if (code == OpCodes.Ldftn) given = operand as MethodInfo;
            else if (operand is not MethodBase called || called.Name == "Once" || called.DeclaringType == typeof(Action)) continue;
            else
            {
                var takesClick = called.Name is "set_Close" || (called.Name is "set_Click" && called.DeclaringType == typeof(Button));
                if (given is not null && takesClick) yield return NameOf(given);
                given = null;
            }
        }
    }

    /// <summary>Where one call only guards another, as <see cref="Dialog"/>'s Once does, that other.</summary>
    private static Delegate Inner(Delegate click)
    {
        while (click.Target?.GetType() is { } holder && holder.Name.Contains("DisplayClass") && holder.DeclaringType == typeof(Dialog)
            && Array.Find(holder.GetFields(), static field => field.FieldType == typeof(Action))?.GetValue(click.Target) is Action guarded)
        {
            click = guarded;
        }
        return click;
    }

    /// <summary>The compiler puts what has no name into classes of its own.</summary>
    private static string NameOf(MethodInfo method)
    {
        var type = method.DeclaringType!;
        while (type.Name.StartsWith('<') && type.DeclaringType is { } outer) type = outer;
        return $"{type.Name}.{method.Name.Replace("<", "").Replace(">b__", " ").Replace(">g__", " ").Replace("|", " ")}";
    }
}
