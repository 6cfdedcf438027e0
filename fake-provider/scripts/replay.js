// Stands in for the session replay script: stores the user ids that the portal sets.
window.OpenReplay = {
  userIds: [],
  setUserID(id) {
    this.userIds.push(id)
  },
}
