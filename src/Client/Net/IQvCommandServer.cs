using Halden.SignIn;

namespace Halden.Net;

public interface IQvCommandServer
{
    /// <summary>Learns which back serves each kind of command.</summary>
    void FillBackNames(WyKinProjectData projectData);
}
