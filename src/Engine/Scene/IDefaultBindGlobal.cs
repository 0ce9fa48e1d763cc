namespace Engine;

/// <summary>Marks a class that the application scope binds by itself: one object for the whole process, under its own type and its interfaces.</summary>
public interface IDefaultBindGlobal;
