/*
 * Declares a component type with no behaviour beyond what it inherits.
 */
namespace Quillet.Game;

public sealed class AppResetDataManager : Component;
