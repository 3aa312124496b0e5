using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Desktop.Robots;

/// <summary>Finds the methods in the game's code that handle clicks, and gives them names such as "StoreDialog.Buy".</summary>
internal static class ClickHandlers
{
    private const BindingFlags AllMembers =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns the names of all click handlers in the code, even of buttons that players can't reach.</summary>
    public static IEnumerable<string> GetAllNames() =>
        typeof(Dialog).Assembly.GetTypes().Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetMethods(AllMembers).Concat<MethodBase>(type.GetConstructors(AllMembers)))
            .Where(static method => method.GetMethodBody() is not null && !method.ContainsGenericParameters)
            .SelectMany(FindAssignedHandlers).Distinct();

    /// <summary>Returns the name of the method that handles a button's clicks, or null if the button has no handler.</summary>
    public static string? FindName(Button button) => button.Click is { } click ? GetSourceName(UnwrapOnce(click).Method) : null;

    /// <summary>
    /// Searches a method's compiled instructions for click handlers. The instruction <c>ldftn</c> loads a handler, and a later call assigns it to a
    /// button.
    /// </summary>
    private static IEnumerable<string> FindAssignedHandlers(MethodBase method)
    {
        MethodInfo? delegateMethod = null;
        foreach (var (code, operand) in PatchProcessor.ReadMethodBody(method))
        {
            if (code == OpCodes.Ldftn)
            {
                delegateMethod = operand as MethodInfo;
                continue;
            }
            if (operand is not MethodBase calledMethod || IsPartOfCreation(calledMethod)) continue;
            if (delegateMethod is not null && SetsClickHandler(calledMethod)) yield return GetSourceName(delegateMethod);
            delegateMethod = null;
        }

        static bool IsPartOfCreation(MethodBase method) => method.Name == "Once" || method.DeclaringType == typeof(Action);

        static bool SetsClickHandler(MethodBase method) =>
            method.Name == "set_Close" || (method.Name == "set_Click" && method.DeclaringType == typeof(Button));
    }

    /// <summary>Returns the original handler if <see cref="Dialog"/>'s method <c>Once</c> has wrapped it in a lambda.</summary>
    private static Delegate UnwrapOnce(Delegate click)
    {
        while (click.Target?.GetType() is { } closure && closure.Name.Contains("DisplayClass") && closure.DeclaringType == typeof(Dialog)
            && Array.Find(closure.GetFields(), static field => field.FieldType == typeof(Action))?.GetValue(click.Target) is Action wrapped)
        {
            click = wrapped;
        }
        return click;
    }

    /// <summary>
    /// Returns the method's name as in the source, such as "StoreDialog.Buy". The compiler moves lambdas into nested classes with other names.
    /// </summary>
    private static string GetSourceName(MethodInfo method)
    {
        var type = method.DeclaringType!;
        while (type.Name.StartsWith('<') && type.DeclaringType is { } outer) type = outer;
        return $"{type.Name}.{method.Name.Replace("<", "").Replace(">b__", " ").Replace(">g__", " ").Replace("|", " ")}";
    }
}
