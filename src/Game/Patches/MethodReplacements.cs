using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Game;

/// <summary>
/// Replaces methods of the game by methods of another assembly, from <see cref="Apply"/> until this is disposed. Only this class uses the
/// patching library, which takes time to load, so the library isn't loaded if there is no patch.
/// </summary>
public sealed class MethodReplacements : IDisposable
{
    private const BindingFlags AllMethods =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly PerStage<Dictionary<MethodBase, MethodInfo>> ActiveReplacements = new(static () => []);

    private readonly Harmony harmony = new("Quillet");

    /// <summary>The replacement for each method of the game.</summary>
    private readonly Dictionary<MethodBase, MethodInfo> methods;

    /// <summary>Loads the assembly, and finds the methods that it replaces. Nothing is replaced yet.</summary>
    /// <exception cref="Exception">The assembly can't be loaded, or replaces a method that the game doesn't have.</exception>
    public MethodReplacements(byte[] assembly) =>
        methods = Assembly.Load(assembly).GetTypes().SelectMany(static type => type.GetMethods(AllMethods))
            .Where(static method => method.IsDefined(typeof(ReplacesAttribute))).ToDictionary<MethodInfo, MethodBase>(FindOriginal);

    /// <summary>Replaces all methods, or none if that fails.</summary>
    public void Apply()
    {
        ActiveReplacements.Value = methods;
        try
        {
            foreach (var original in methods.Keys) harmony.Patch(original, transpiler: new HarmonyMethod(CreateCall));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>
    /// Patches an empty method, since the library's first patch takes many times as long as the others. This can be done on any thread before the
    /// first patch is needed.
    /// </summary>
    public static void WarmUp()
    {
        var warmUpHarmony = new Harmony("Warming");
        warmUpHarmony.Patch(((Delegate)DoNothing).Method, prefix: new HarmonyMethod(DoNothing));
        warmUpHarmony.UnpatchAll(warmUpHarmony.Id);
    }

    /// <summary>Restores the game's own methods.</summary>
    public void Dispose() => harmony.UnpatchAll(harmony.Id);

    private static void DoNothing() { }

    /// <summary>Returns the method or property accessor that a method of the patch replaces.</summary>
    /// <exception cref="MissingMethodException">The game has no such method with the same parameters and return type.</exception>
    private static MethodInfo FindOriginal(MethodInfo replacement)
    {
        var target = replacement.GetCustomAttribute<ReplacesAttribute>()!;
        string[] names = [target.Name, $"get_{target.Name}", $"set_{target.Name}"];
        var parameterTypes = GetParameterTypes(replacement);
        return target.Owner.GetMethods(AllMethods).FirstOrDefault(IsOriginal)
            ?? throw new MissingMethodException($"{target.Owner} has no {target.Name} for {replacement}");

        bool IsOriginal(MethodInfo method) => names.Contains(method.Name) && !method.ContainsGenericParameters
            && method.ReturnType == replacement.ReturnType && GetParameterTypes(method).SequenceEqual(parameterTypes);
    }

    /// <summary>Returns the types of a method's parameters. For an instance method, the first one is the type of the object.</summary>
    private static IEnumerable<Type> GetParameterTypes(MethodInfo method)
    {
        var types = method.GetParameters().Select(static parameter => parameter.ParameterType);
        if (method.IsStatic) return types;
        var owner = method.DeclaringType!;
        return types.Prepend(owner.IsValueType ? owner.MakeByRefType() : owner);
    }

    /// <summary>Creates the new body of a replaced method, which passes all arguments to the replacement.</summary>
    private static IEnumerable<CodeInstruction> CreateCall(IEnumerable<CodeInstruction> _, MethodBase original)
    {
        var replacement = ActiveReplacements.Value[original];
        for (var i = 0; i < replacement.GetParameters().Length; i++) yield return new(OpCodes.Ldarg, i);
        yield return new(OpCodes.Call, replacement);
        yield return new(OpCodes.Ret);
    }
}
