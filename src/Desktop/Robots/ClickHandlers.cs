using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Desktop.Robots;

/// <summary>Finds the methods that handle clicks in the game's code, by names like "StoreDialog.Buy".</summary>
internal static class ClickHandlers
{
    private const BindingFlags AllMembers =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns all methods that the code assigns to a button, whether or not a player can get to that button.</summary>
    public static IEnumerable<string> GetAllNames() =>
        typeof(Dialog).Assembly.GetTypes().Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetMethods(AllMembers).Concat<MethodBase>(type.GetConstructors(AllMembers)))
            .Where(static method => method.GetMethodBody() is not null && !method.ContainsGenericParameters)
            .SelectMany(FindAssignedHandlers).Distinct();

    /// <summary>Returns the method that handles this button's clicks, or null if its <see cref="Button.Click"/> isn't set.</summary>
    public static string? FindName(Button button) => button.Click is { } click ? GetSourceName(UnwrapOnce(click).Method) : null;

    /// <summary>
    /// Reads the method's instructions. Creating a delegate loads its method with <c>ldftn</c>; the next call that isn't part of the
    /// creation shows whether the delegate is set as a click handler.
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

    /// <summary>Returns the handler inside the lambda with which <see cref="Dialog"/>'s <c>Once</c> wraps it.</summary>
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
    /// Returns a name like "StoreDialog.Buy". The compiler puts lambdas and local functions into nested classes, which are replaced by the class in
    /// the source.
    /// </summary>
    private static string GetSourceName(MethodInfo method)
    {
        var type = method.DeclaringType!;
        while (type.Name.StartsWith('<') && type.DeclaringType is { } outer) type = outer;
        return $"{type.Name}.{method.Name.Replace("<", "").Replace(">b__", " ").Replace(">g__", " ").Replace("|", " ")}";
    }
}
