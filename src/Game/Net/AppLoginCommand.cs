using Quillet.Service;

namespace Quillet.Game;

/// <summary>Informs the service that the game has started, and then requests the current offers of the shop.</summary>
public sealed class AppLoginCommand : ICommand
{
    internal const short OpCode = 32001;

    private readonly LoginResponseHandler loginHandler = new();
    private readonly ReqLoginData loginRequest = new() { DeviceId = PlatformUtil.GetDeviceId(), platform = GameSetting.AndroidTag };

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;

    object? ICommand.Argument { get; set; }

    public void Initialize() => Network.SetHandler(loginHandler);
    public void Release() => Network.RemoveHandler(loginHandler);

    public void Execute()
    {
        loginRequest.ShopRandId = Data.ShopData.RandId;
        Network.SetUrl(URLSetting.APP_LOGIN_URL);
        Network.SendMessage(OpCode, loginRequest);
    }
}

internal sealed class LoginResponseHandler : IPacketHandler
{
    public short OpCode => AppLoginCommand.OpCode;

    public void Handle(IncommingMessage message)
    {
        var code = message.Deserialize<RepLoginPacket>().code;
        if (code is RepLoginPacket.KnownPlayer or RepLoginPacket.NewPlayer) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        // Not logged as an error, because this also happens when the player is offline.
        else KeelLog.Log.Info($"OpCode {OpCode} response error, error code {code}");
    }
}
