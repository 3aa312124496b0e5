namespace Quillet.Game;

/// <summary>Ends the tutorial that is shown in a level. The back key does the same.</summary>
public sealed class GotItButton : MyButton
{
    public override void OnButtonClick()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        LevelMaster.Instance.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    protected override void OnEnable() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.High, OnBack);
    protected override void OnDisable() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBack);

    private bool OnBack()
    {
        // The button stays visible for a moment after the tutorial has ended. During that time, other listeners handle the back key.
        var isTutorialOpen = LevelMaster.Instance.userGuide is { GuideTypeStatus: not UserGuid.GuideType.None };
        if (!isTutorialOpen || StaticUI.Instance.IsSettingShowing()) return false;
        OnButtonClick();
        return true;
    }
}
