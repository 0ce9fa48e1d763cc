namespace Quillfen.Kinlay.Backend;

/// <summary>The record of a project that has none of its own, and the base of those that have.</summary>
public class EmptyProjectData;
