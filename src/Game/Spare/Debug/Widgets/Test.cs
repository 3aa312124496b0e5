namespace Quillet.Game;

/// <summary>A shortcut for testers that starts the postcards from the beginning.</summary>
public sealed class Test : Component
{
    public static void StartPostcards()
    {
        Data.GoldpigData.UnlockedLevel = 0;
        Data.LevelData.gameMode = LevelData.GameMode.GoldPig;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(PlayMode.Current.Scene);
    }
}
