/*
 * Searches the static fields of the assembly that contains Boot for state that could outlive a
 * game. One test rejects fields that can change and are not in Known, the other ends a running
 * game and looks for listeners left on static events. IsEvent decides which of the two tests a
 * field belongs to.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillet.Tests;

/// <summary>Nothing of an ended game may reach the next one in the same process.</summary>
public class StaticsTests : GameTest
{
    /// <summary>They belong to the process and not to a game.</summary>
    private static readonly string[] Known = ["Loom.numThreads", "PlatformUtil.<IsReleaseBuild>k__BackingField"];

    /// <summary>
    /// Types with open type parameters are left out because their static fields have no value to
    /// read. Constants and enum members cannot change.
    /// </summary>
    private static IEnumerable<FieldInfo> Statics => typeof(Boot).Assembly.GetTypes()
        .Where(static type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
        .SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(static value => !value.IsLiteral && !value.DeclaringType!.IsEnum);

    /// <summary>
    /// An event declared without accessors is stored in a field of the same name, which is how it
    /// is recognised.
    /// </summary>
    private static bool IsEvent(FieldInfo value) =>
        value.DeclaringType!.GetEvent(value.Name, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) is not null;

    /// <summary>
    /// A readonly List counts as changeable, since its content can change. A readonly string,
    /// array, frozen collection or field of an interface type does not.
    /// </summary>
    private static bool CanChange(FieldInfo value) => !value.IsInitOnly
        || (typeof(IEnumerable).IsAssignableFrom(value.FieldType) && value.FieldType is { IsInterface: false, IsArray: false }
            && value.FieldType != typeof(string) && !value.FieldType.Namespace!.EndsWith("Frozen"));

    [Fact]
    public void StaticFieldsHoldNoGameState() => Assert.Empty(Statics
        .Where(static value => !IsEvent(value) && CanChange(value))
        .Select(static value => $"{value.DeclaringType!.Name}.{value.Name}").Except(Known));

    [Fact]
    public void NobodyListensToAGameThatHasEnded()
    {
        StartGame();
        Stage.Close();
        Assert.Empty(Statics.Where(static value => IsEvent(value) && value.GetValue(null) is Delegate heard
            && heard.GetInvocationList().Any(static listener => listener.Target is EngineObject)).Select(static value => value.Name));
        // The test closed the stage itself, so it leaves an open one behind.
        OpenStage();
    }
}
