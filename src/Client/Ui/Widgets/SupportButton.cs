using Engine;
using Halden.App;
using Halden.RemoteLog;
using Halden.Services.Localization;
using Quillfen.Network.Http;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.Widgets;

/// <summary>Makes the button that it stands on write a letter to the game's support; without an address, a page says what to do.</summary>
public sealed class SupportButton : Component
{
    public const string PagePath = "/support";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly SystemEvents system = null!;

    protected override void Created() => Object.Get<Button>()!.Clicked += Write;

    /// <summary>Sends the log as well, so that whoever reads the letter can look into it.</summary>
    void Write()
    {
        eventDispatcher.Trigger<OnSendFullSkein>();
        string address = settings.mailAddress == "" ? ServiceAddress.Of(ServiceAddress.Hosts.DefaultDomain, PagePath).AbsoluteUri : Letter();
        EngineConsole.Log($"url= {address}");
        system.Open(address);
    }

    string Letter()
    {
        string subject = localizationService.LocalizedOrKey(settings.messageSubject);
        string body = localizationService.LocalizedOrKey(settings.messageBodyKey);
        EngineConsole.Log($"loc: {subject} {body}");
        return $"mailto:{settings.mailAddress}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}";
    }
}
