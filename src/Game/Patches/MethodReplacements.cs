using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Game;

/// <summary>
/// Methods of another assembly in place of the game's own, from <see cref="Apply"/> until it is disposed.
/// Only this class touches the library that does it, which takes time to load.
/// </summary>
public sealed class MethodReplacements : IDisposable
{
    private const BindingFlags All = BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly PerStage<Dictionary<MethodBase, MethodInfo>> replacements = new(static () => []);

    private readonly Harmony harmony = new("Quillet");
    private readonly Dictionary<MethodBase, MethodInfo> methods;

    /// <exception cref="Exception">It can't be read, or is made for something else. Then nothing has changed.</exception>
    public MethodReplacements(byte[] assembly) =>
        methods = Assembly.Load(assembly).GetTypes().SelectMany(static type => type.GetMethods(All))
            .Where(static method => method.IsDefined(typeof(ReplacesAttribute))).ToDictionary<MethodInfo, MethodBase>(Original);

    /// <summary>All of its methods take their places, or none.</summary>
    public void Apply()
    {
        replacements.Value = methods;
        try
        {
            foreach (var original in methods.Keys) harmony.Patch(original, transpiler: new HarmonyMethod(Call));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>The first method takes many times as long as all others, on any thread.</summary>
    public static void WarmUp()
    {
        var warming = new Harmony("Warming");
        warming.Patch(((Delegate)Nothing).Method, prefix: new HarmonyMethod(Nothing));
        warming.UnpatchAll(warming.Id);
    }

    private static void Nothing() { }

    public void Dispose() => harmony.UnpatchAll(harmony.Id);

    /// <exception cref="MissingMethodException">The game has none that gives and takes the same.</exception>
    private static MethodInfo Original(MethodInfo replacement)
    {
        var place = replacement.GetCustomAttribute<ReplacesAttribute>()!;
        string[] names = [place.Name, $"get_{place.Name}", $"set_{place.Name}"];
        var taken = Taken(replacement);
        return place.Owner.GetMethods(All).FirstOrDefault(method => names.Contains(method.Name) && !method.ContainsGenericParameters
                && method.ReturnType == replacement.ReturnType && Taken(method).SequenceEqual(taken))
            ?? throw new MissingMethodException($"{place.Owner} has no {place.Name} for {replacement}");
    }

    /// <summary>The types of all that is handed over, that of the object first.</summary>
    private static IEnumerable<Type> Taken(MethodInfo method)
    {
        var handed = method.GetParameters().Select(static one => one.ParameterType);
        if (method.IsStatic) return handed;
        var owner = method.DeclaringType!;
        return handed.Prepend(owner.IsValueType ? owner.MakeByRefType() : owner);
    }

    /// <summary>What the original does from now on: it hands everything over.</summary>
    private static IEnumerable<CodeInstruction> Call(IEnumerable<CodeInstruction> _, MethodBase original)
    {
        var replacement = replacements.Value[original];
        for (var i = 0; i < replacement.GetParameters().Length; i++) yield return new(OpCodes.Ldarg, i);
        yield return new(OpCodes.Call, replacement);
        yield return new(OpCodes.Ret);
    }
}
