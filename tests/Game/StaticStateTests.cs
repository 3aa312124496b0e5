using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillet.Tests;

/// <summary>Several games can run one after the other in the same process. No static field may carry state from one to the next.</summary>
public class StaticStateTests : GameTest
{
    /// <summary>Fields that belong to the process, not to a game.</summary>
    private static readonly string[] allowedFields = ["Loom.workerCount", "PlatformUtil.<IsReleaseBuild>k__BackingField"];

    private static IEnumerable<FieldInfo> GetStaticFields() => typeof(Boot).Assembly.GetTypes()
        .Where(static type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
        .SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(static field => !field.IsLiteral && !field.DeclaringType!.IsEnum);

    private static bool IsEvent(FieldInfo field) =>
        field.DeclaringType!.GetEvent(field.Name, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) is not null;

    /// <summary>Whether a field can be set, or holds a collection that can be changed.</summary>
    private static bool CanChange(FieldInfo field) => !field.IsInitOnly
        || (typeof(IEnumerable).IsAssignableFrom(field.FieldType) && field.FieldType is { IsInterface: false, IsArray: false }
            && field.FieldType != typeof(string) && !field.FieldType.Namespace!.EndsWith("Frozen"));

    [Fact]
    public void StaticFieldsHoldNoGameState() => Assert.Empty(GetStaticFields()
        .Where(static field => !IsEvent(field) && CanChange(field))
        .Select(static field => $"{field.DeclaringType!.Name}.{field.Name}").Except(allowedFields));

    [Fact]
    public void StaticEventsHaveNoListenersAfterTheGameHasEnded()
    {
        StartGame();
        Stage.Close();
        Assert.Empty(GetStaticFields().Where(static field => IsEvent(field) && field.GetValue(null) is Delegate listeners
            && listeners.GetInvocationList().Any(static listener => listener.Target is EngineObject)).Select(static field => field.Name));
        OpenStage();
    }
}
