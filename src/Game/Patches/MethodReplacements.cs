using System.Reflection;
using System.Reflection.Emit;
using HarmonyLib;

namespace Quillet.Game;

/// <summary>
/// Replaces methods of the game with those of a patch, until this object is disposed. Only this class uses the patching library, which is slow to
/// load and isn't needed without a patch.
/// </summary>
public sealed class MethodReplacements : IDisposable
{
    private const BindingFlags AllMethods =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly PerStage<Dictionary<MethodBase, MethodInfo>> ActiveReplacements = new(static () => []);

    private readonly Harmony harmony = new("Quillet");

    /// <summary>The methods of the game that are replaced, each with its replacement.</summary>
    private readonly Dictionary<MethodBase, MethodInfo> methods;

    /// <summary>Loads a patch and finds the methods that it replaces. Call <see cref="Apply"/> to replace them.</summary>
    /// <exception cref="Exception">The assembly can't be loaded, or replaces a method that the game doesn't have.</exception>
    public MethodReplacements(byte[] assembly) =>
        methods = Assembly.Load(assembly).GetTypes().SelectMany(static type => type.GetMethods(AllMethods))
            .Where(static method => method.IsDefined(typeof(ReplacesAttribute))).ToDictionary<MethodInfo, MethodBase>(FindOriginal);

    /// <summary>Replaces the methods. If one of them can't be replaced, none is.</summary>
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

    /// <summary>Patches an empty method. The library's first patch is slow, so this is done on another thread before a real patch is needed.</summary>
    public static void WarmUp()
    {
        var warmUpHarmony = new Harmony("Warming");
        warmUpHarmony.Patch(((Delegate)DoNothing).Method, prefix: new HarmonyMethod(DoNothing));
        warmUpHarmony.UnpatchAll(warmUpHarmony.Id);
    }

    /// <summary>Removes the patch, so that the game's own methods run again.</summary>
    public void Dispose() => harmony.UnpatchAll(harmony.Id);

    private static void DoNothing() { }

    /// <summary>Returns the game's method that a method of the patch replaces.</summary>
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

    /// <summary>Returns the types of a method's parameters. For an instance method, the type of its object comes first.</summary>
    private static IEnumerable<Type> GetParameterTypes(MethodInfo method)
    {
        var types = method.GetParameters().Select(static parameter => parameter.ParameterType);
        if (method.IsStatic) return types;
        var owner = method.DeclaringType!;
        return types.Prepend(owner.IsValueType ? owner.MakeByRefType() : owner);
    }

    /// <summary>Creates the code that runs instead of a replaced method. It calls the replacement with the same arguments.</summary>
    private static IEnumerable<CodeInstruction> CreateCall(IEnumerable<CodeInstruction> _, MethodBase original)
    {
        var replacement = ActiveReplacements.Value[original];
        for (var i = 0; i < replacement.GetParameters().Length; i++) yield return new(OpCodes.Ldarg, i);
        yield return new(OpCodes.Call, replacement);
        yield return new(OpCodes.Ret);
    }
}
