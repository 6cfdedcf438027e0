// Stands in for the session-replay tag: keeps the user ids that it was told.
window.OpenReplay = {
  userIds: [],
  setUserID(id) {
    this.userIds.push(id)
  },
}
