/*
 * Adds nothing to Component; AppSDK creates it, and AppFacade exposes it.
 */
namespace Quillet.Game;

public sealed class AppsflyerManager : Component;
