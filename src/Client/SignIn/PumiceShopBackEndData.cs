namespace Halden.SignIn;

/// <summary>Where one of the game's servers listens, and its id.</summary>
public sealed class PumiceShopBackEndData
{
    public string host = "", id = "";
}
