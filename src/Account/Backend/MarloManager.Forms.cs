namespace Quillfen.Kinlay.Backend;

/// <summary>For a project with plain goods.</summary>
public class MarloManager<TUser, TProject> : MarloManager<TUser, TProject, MarloPaymentProduct<MarloPaymentItem>, MarloPaymentItem>
    where TUser : MarloUser
{
    public MarloManager() { }
    public MarloManager(MarloManagerInitParams initParams) : base(initParams) { }
}

/// <summary>For a project that has no record of its own either.</summary>
public class MarloManager<TUser> : MarloManager<TUser, EmptyProjectData> where TUser : MarloUser
{
    public MarloManager() { }
    public MarloManager(MarloManagerInitParams initParams) : base(initParams) { }
}

/// <summary>For a project whose players are plain, too.</summary>
public class MarloManager : MarloManager<MarloUser>
{
    public MarloManager() { }
    public MarloManager(MarloManagerInitParams initParams) : base(initParams) { }
}
